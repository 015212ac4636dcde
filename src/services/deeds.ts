import { equal } from '#/model/record'
import { GivenUp, overlay } from '#/overlay/overlay'
import { giveUp } from '#/services/api/endpoint'
import { HttpError } from '#/services/http/http_client'
import { isTold, reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { loginSignal } from './state_manager/authentication_state'

/**
 * Has something found out while the user waits. After a while he may give up, and a late answer changes nothing.
 * Undefined after that, and after a failure, of which he is told.
 */
export async function ask<T>(answer: Promise<T>, failure?: string): Promise<T | undefined> {
  try {
    return await overlay.loadingWhile(answer)
  } catch (error) {
    if (error instanceof GivenUp) giveUp(answer)
    if (error instanceof HttpError) error.isUnsure = false // nothing speaks against asking again
    reportFailure('question_failed', 'ask error', error, failure)
  }
}

/**
 * The outcome of a request that must not be sent twice. When its answer got lost, `look` finds out whether it was done all
 * the same. As long as nobody can tell, the first failure stands: it doesn't ask the user to try again.
 */
export async function sureOf<T>(request: Promise<T>, look: () => Promise<T | false>): Promise<T> {
  try {
    return await request
  } catch (error) {
    const found = !isTold(error) && (await look().catch(() => false as const))
    if (found === false) throw error
    return found
  }
}

/**
 * Creates the only one of its kind. An earlier try may have made it although no answer came: then that takes over what is
 * sent now. So who reads of a failure may always try again.
 */
export async function makeOnce<M, T>(
  find: () => Promise<M | undefined>,
  create: () => Promise<T>,
  change: (made: M) => Promise<T>,
): Promise<T> {
  const made = await find()
  if (made !== undefined) return change(made)
  try {
    return await create()
  } catch (error) {
    const made = isTold(error) ? undefined : await find().catch(() => undefined)
    if (made !== undefined) return change(made)
    if (error instanceof HttpError) error.isUnsure = false
    throw error
  }
}

export interface Ending<T> {
  /** What the user reads after success. Who has gone on meanwhile reads "Success" by default. */
  done?: string | ((result: NonNullable<T>) => string) | undefined
  /** Closes the form. Who has gone on meanwhile may be writing there: it stays. */
  close?: (() => void) | undefined
  /** Opens what follows. Who has gone on meanwhile reads `done` instead. */
  next?: ((result: NonNullable<T>) => unknown) | undefined
  /** What he reads when it has failed, and surely hasn't been done. */
  failure?: string | undefined
}

interface Deed {
  readonly login: AbortSignal
  readonly given: readonly unknown[]
  readonly over: Promise<boolean>
  succeed: (result: never) => void
}
/** The last deed of each name, until it is over. */
const open = new Map<string, Deed>()

/**
 * Has something done that spends, creates or changes. It can't be taken back, so who no longer waits is told of its
 * outcome wherever he is. `what` names the thing, `given` is all that is sent, with which `work` is called. Given the same
 * while it is open, it is done once; anything else has its turn after it.
 * Gives whether it was done. Work that gives `false` or `null` hasn't done it, and has told the user why. With the login
 * it is given up: nobody hears more of it.
 */
export async function act<A extends readonly unknown[], T>(
  what: string,
  given: readonly [...A],
  work: (...given: A) => Promise<T>,
  { done, close, next, failure }: Ending<T> = {},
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
      deed.succeed(result as never)
      return true
    } catch (error) {
      login.throwIfAborted()
      reportFailure('deed_failed', what.split(' ', 1)[0]!, error, failure)
      return false
    } finally {
      if (open.get(what) === deed) open.delete(what)
    }
  }

  const last = open.get(what)
  const former = last?.login === login ? last : undefined
  const begin = (): Deed => ({ login, given, succeed, over: (former?.over ?? Promise.resolve()).then(run) })
  const deed = former && equal(former.given, given) ? former : begin()
  deed.succeed = succeed
  open.set(what, deed)
  await overlay.loadingWhile(deed.over, undefined, 'deed').catch(() => {
    isWaiting = false
  })
  return deed.over
}
