import { HttpError, type Stage } from './http_client'

/**
 * After a connection error other than a timeout, looks up the server by public DNS servers, since the phone's own DNS
 * may have failed. This request still fails, but later ones use the address that was found. Has no effect in browsers.
 */
export const hostFallbackStage: Stage = async (request, next) => {
  try {
    return await next(request)
  } catch (error) {
    if (error instanceof HttpError && !error.reply && (error.cause as Error).name !== 'TimeoutError')
      // A dynamic import, because this code is rarely needed.
      import('./kpz_manager').then(
        ({ kpzManager }) => kpzManager.resolveIpWithHost(request.baseUrl),
        () => {},
      )
    throw error
  }
}
