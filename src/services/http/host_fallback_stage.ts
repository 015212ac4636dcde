import { HttpError, type Stage } from './http_client'
import type { KPZManager } from './kpz_manager'

/** Only a failure has it loaded. */
let manager: KPZManager | undefined

/** Turns to the server's address after its name has led nowhere. */
export const hostFallbackStage: Stage = async (request, next) => {
  const { baseUrl } = request
  try {
    return await next({ ...request, baseUrl: manager?.replace(baseUrl) ?? baseUrl })
  } catch (error) {
    if (error instanceof HttpError && !error.reply && (error.cause as Error).name !== 'TimeoutError') {
      manager ??= await import('./kpz_manager').then(
        ({ kpzManager }) => kpzManager,
        () => undefined,
      )
      manager?.trigger(baseUrl)
    }
    throw error
  }
}
