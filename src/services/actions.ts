import { equal } from '#/model/record'
import { CancelledError, overlay } from '#/overlay/overlay'
import { cancelRequest } from '#/services/api/endpoint'
import { safeToRepeat } from '#/services/http/http_client'
import { isKnownFailure, reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { loginSignal } from './state_manager/authentication_state'

/**
 * Shows a loading view while a query runs, and returns its result. Returns undefined if the query fails, or if the user
 * cancels it, which is possible after 5 seconds. Cancelling aborts the request only if `answer` is the promise of an
 * endpoint itself.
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
 * Returns the result of a request that must not be sent twice. If its outcome is unknown, for example after a timeout,
 * `look` checks whether the server has carried it out, and returns the result, or false if not. If `look` returns false
 * or fails, the request's error is thrown.
 */
export async function confirmOutcome<T>(request: Promise<T>, look: () => Promise<T | false>): Promise<T> {
  try {
    return await request
  } catch (error) {
    const found = !isKnownFailure(error) && (await look().catch(() => false as const))
    if (found === false) throw error
    return found
  }
}

export interface ActOptions<T> {
  /**
   * Text of the toast after success. There is no toast if `next` is called. Without this text, a toast says "Success",
   * but only if the user has dismissed the loading view or left the page.
   */
  done?: string | ((result: NonNullable<T>) => string) | undefined
  /**
   * Closes the form after success. Not called if the user has dismissed the loading view or left the page, because they
   * may be writing in the form again.
   */
  close?: (() => void) | undefined
  /**
   * Opens the next page or dialog after success. Not called if the user has dismissed the loading view or left the
   * page.
   */
  next?: ((result: NonNullable<T>) => unknown) | undefined
  /**
   * Text of the toast after a failure that the server hasn't explained. If the phone is offline, or if the server may
   * have carried out the action, the toast has a fixed text instead.
   */
  failure?: string | undefined
}

/** Shows why an action can't be done. Returns null, so that `act` counts the action as not done. */
export function refuse(reason: string): null {
  showCenterToast(reason)
  return null
}

interface Action {
  readonly login: AbortSignal
  readonly given: readonly unknown[]
  readonly finished: Promise<boolean>
  succeed: (result: never) => void
}
/** The latest running action for each `what`, the first parameter of `act`. */
const openActions = new Map<string, Action>()

/**
 * Runs an action that spends, creates or changes something, and shows a loading view. After 5 seconds the user can
 * dismiss the view. The action continues then, and a toast shows its outcome on whichever page the user is.
 *
 * `what` identifies the thing, like "room 5", and `given` has the values that are sent: `work` is called with them.
 * While an action runs, a second call with equal values doesn't start it again, but gets its result. A call for the
 * same thing with other values waits until it has finished.
 *
 * Returns true if the action was done, and false after a failure, which a toast explains. If `work` returns `false` or
 * `null`, the action counts as not done, and `work` itself must tell the user why. If the user signs out first, this
 * rejects and shows nothing.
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
  await overlay.loadingWhile(action.finished, undefined, 'action').catch(() => {
    isWaiting = false
  })
  return action.finished
}
