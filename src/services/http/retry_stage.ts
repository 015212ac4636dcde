import { wait } from '#/utils/wait'
import { HttpError, OfflineError, type Stage } from './http_client'

/** Milliseconds before each further attempt. */
const DELAYS = [100, 500]

/** Sends again what failed on its way. A request that is for once isn't: it may have arrived all the same. */
export const retryStage: Stage = async (request, next) => {
  for (let retries = 0; ; retries++) {
    try {
      return await next({ ...request, isRetry: retries > 0 })
    } catch (error) {
      const delay = DELAYS[retries]
      if (request.sending === 'once' && error instanceof HttpError) error.isUnsure = isLost(error)
      if (!delay || request.sending === 'once' || !isPassing(error)) throw error
      await wait(delay)
    }
  }
}

/** No answer has come from the server itself, but at most from something before it. */
const isLost = ({ isUnanswered, reply }: HttpError) =>
  isUnanswered || [408, 499, 502].includes(reply!.status) || reply!.status >= 504

const isPassing = (error: unknown) => error instanceof HttpError && error.isPassing && !(error instanceof OfflineError)
