import { HttpError, type Stage } from './http_client'

/**
 * After a connection error, looks up the server's address by public name servers, since the phone's own may have
 * failed. This request still fails, but its retry and all later ones use the address.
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
