import { equal } from '#/model/record'
import { CancelledError, overlay } from '#/overlay/overlay'
import { cancelRequest } from '#/services/api/endpoint'
import { safeToRepeat } from '#/services/http/http_client'
import { isReported, reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { loginSignal } from './state_manager/authentication_state'

/**
 * Shows a loading view during a query. After a while the user may cancel it. Returns undefined then, and after a failure, of
 * which the user is told.
 */
export async function ask<T>(answer: Promise<T>, failure?: string): Promise<T | undefined> {
  try {
    return await overlay.loadingWhile(answer)
  } catch (error) {
    if (error instanceof CancelledError) cancelRequest(answer)
    reportFailure('query_failed', 'ask error', safeToRepeat(error), failure)
  }
}

/**
 * Returns the result of a request that must not be sent twice. If its response got lost, `look` finds out whether it was
 * carried out. If that isn't found either, the first error is thrown, which doesn't ask the user to try again.
 */
export async function confirmOutcome<T>(request: Promise<T>, look: () => Promise<T | false>): Promise<T> {
  try {
    return await request
  } catch (error) {
    const found = !isReported(error) && (await look().catch(() => false as const))
    if (found === false) throw error
    return found
  }
}

/**
 * Creates something of which there is only one. An earlier attempt may have created it although its response got lost: then
 * it is changed instead. So the user may always try again after a failure.
 */
export async function createOrUpdate<M, T>(
  find: () => Promise<M | undefined>,
  create: () => Promise<T>,
  change: (made: M) => Promise<T>,
): Promise<T> {
  const made = await find()
  if (made !== undefined) return change(made)
  try {
    return await create()
  } catch (error) {
    const made = isReported(error) ? undefined : await find().catch(() => undefined)
    if (made !== undefined) return change(made)
    throw safeToRepeat(error)
  }
}

export interface ActOptions<T> {
  /** The toast after success. Without it, only a user who has gone on meanwhile reads "Success". */
  done?: string | ((result: NonNullable<T>) => string) | undefined
  /** Closes the form, unless the user has gone on meanwhile: they may be writing there again. */
  close?: (() => void) | undefined
  /** Opens what follows. A user who has gone on meanwhile reads `done` instead. */
  next?: ((result: NonNullable<T>) => unknown) | undefined
  /** The toast after a failure, unless it may have been done all the same. */
  failure?: string | undefined
}

interface Action {
  readonly login: AbortSignal
  readonly given: readonly unknown[]
  readonly finished: Promise<boolean>
  succeed: (result: never) => void
}
/** The last action of each name, until it has ended. */
const openActions = new Map<string, Action>()

/**
 * Runs an action that spends, creates or changes something, and shows a loading view. The user may go on meanwhile, and reads
 * the outcome wherever they are.
 *
 * `what` names the thing, and `work` is called with `given`, which is all that is sent. While an action runs, the same one
 * isn't started again, and one on the same thing with other values waits for it.
 *
 * Returns whether it was done. Work that returns `false` or `null` hasn't done it, and has told the user why. If the login
 * ends first, this rejects, and nobody is told anything.
 */
export async function act<A extends readonly unknown[], T>(
  what: string,
  given: readonly [...A],
  work: (...given: A) => Promise<T>,
  { done, close, next, failure }: ActOptions<T> = {},
): Promise<boolean> {
  const login = loginSignal()
  const { page } = overlay.state
  let isWaiting = true

  const succeed = (result: NonNullable<T>) => {
    const isHere = isWaiting && overlay.state.page === page
    if (isHere) close?.()
    if (isHere && next) next(result)
    else showCenterToast((typeof done === 'function' ? done(result) : done) ?? (isHere ? '' : tr('Success')))
  }
  const run = async () => {
    try {
      const result = await work(...given)
      login.throwIfAborted()
      if (result === false || result === null) return false
      action.succeed(result as never)
      return true
    } catch (error) {
      login.throwIfAborted()
      reportFailure('action_failed', what.split(' ', 1)[0]!, error, failure)
      return false
    } finally {
      if (openActions.get(what) === action) openActions.delete(what)
    }
  }

  const last = openActions.get(what)
  const previous = last?.login === login ? last : undefined
  const begin = (): Action => ({ login, given, succeed, finished: (previous?.finished ?? Promise.resolve()).then(run) })
  const action = previous && equal(previous.given, given) ? previous : begin()
  action.succeed = succeed
  openActions.set(what, action)
  await overlay.loadingWhile(action.finished, undefined, 'deed').catch(() => {
    isWaiting = false
  })
  return action.finished
}
