import { HttpError, OfflineError, type Stage } from './http_client'

const DELAYS = [100, 500]
/** The server, or something before it, is busy or broken for the moment. */
const passing = [408, 429, 440, 460, 499, 500, 502, 503, 504, 520, 521, 522, 523, 524, 525, 527, 598, 599]

/** Sends again what failed on its way. A request that is for once isn't: it may have arrived all the same. */
export const retryStage: Stage = async (request, next) => {
  for (const delay of request.sending === 'once' ? [] : DELAYS) {
    try {
      return await next(request)
    } catch (error) {
      if (!(error instanceof HttpError) || error instanceof OfflineError) throw error
      if (error.reply && !passing.includes(error.reply.status)) throw error
      await new Promise((resolve) => setTimeout(resolve, delay))
    }
  }
  return next(request)
}
