import { HttpError, type Stage } from './http_client'
import { kpzManager } from './kpz_manager'

/** Turns to the server's address after its name has led nowhere. */
export const hostFallbackStage: Stage = async (request, next) => {
  try {
    return await next({ ...request, baseUrl: kpzManager.replace(request.baseUrl) })
  } catch (error) {
    if (error instanceof HttpError && !error.reply && (error.cause as Error).name !== 'TimeoutError')
      kpzManager.trigger(request.baseUrl)
    throw error
  }
}
