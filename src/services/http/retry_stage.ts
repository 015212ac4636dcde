import { wait } from '#/utils/wait'
import { HttpError, OfflineError, type Stage, UnknownOutcomeError } from './http_client'

/** Delays before the first and the second retry, in milliseconds. */
const DELAYS = [100, 500]

/**
 * Retries a request with `sending: 'repeatable'` up to two times after a temporary error. With `'once'` and without a
 * response from the server, it fails with an `UnknownOutcomeError`, because it may have been carried out.
 */
export const retryStage: Stage = async (request, next) => {
  for (let retries = 0; ; retries++) {
    try {
      return await next({ ...request, isRetry: retries > 0 })
    } catch (error) {
      if (!(error instanceof HttpError) || error instanceof OfflineError) throw error
      if (request.sending === 'once') throw isFromServer(error) ? error : new UnknownOutcomeError(error)
      const delay = request.sending === 'repeatable' && DELAYS[retries]
      if (!delay || !error.isTemporary) throw error
      await wait(delay)
    }
  }
}

/**
 * True if the server itself has responded, not a gateway in front of it. A gateway can report an error although the
 * server has carried out the request.
 */
const isFromServer = ({ isUnanswered, reply }: HttpError) =>
  !isUnanswered && reply!.status < 504 && ![408, 499, 502].includes(reply!.status)
