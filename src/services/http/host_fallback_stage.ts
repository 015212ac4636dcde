import { HttpError, type Stage } from './http_client'

/** Has the server looked up elsewhere when its name has led nowhere. Whatever is sent after that finds it. */
export const hostFallbackStage: Stage = async (request, next) => {
  try {
    return await next(request)
  } catch (error) {
    if (error instanceof HttpError && !error.reply && (error.cause as Error).name !== 'TimeoutError')
      // Only a failure has it loaded.
      import('./kpz_manager').then(
        ({ kpzManager }) => kpzManager.resolveIpWithHost(request.baseUrl),
        () => {},
      )
    throw error
  }
}
