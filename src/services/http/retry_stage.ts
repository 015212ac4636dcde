import { wait } from '#/utils/wait'
import { HttpError, OfflineError, type Stage, UnknownOutcomeError } from './http_client'

/** Milliseconds before each further attempt. */
const DELAYS = [100, 500]

/** Retries requests that failed on their way, but never one that is sent only once: it may have arrived all the same. */
export const retryStage: Stage = async (request, next) => {
  for (let retries = 0; ; retries++) {
    try {
      return await next({ ...request, isRetry: retries > 0 })
    } catch (error) {
      if (!(error instanceof HttpError) || error instanceof OfflineError) throw error
      if (request.sending === 'once') throw isFromServer(error) ? error : new UnknownOutcomeError(error)
      const delay = DELAYS[retries]
      if (!delay || !error.isTemporary) throw error
      await wait(delay)
    }
  }
}

/** Whether the server itself has responded, and not a proxy that may have passed the request on. */
const isFromServer = ({ isUnanswered, reply }: HttpError) =>
  !isUnanswered && reply!.status < 504 && ![408, 499, 502].includes(reply!.status)
