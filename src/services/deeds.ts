import { GivenUp, overlay } from '#/overlay/overlay'
import { giveUp } from '#/services/api/endpoint'
import { isTold, reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { authenticationUIDProvider } from './state_manager/authentication_state'

/**
 * Has something found out while the user waits. After a while he may give up, and a late answer changes nothing.
 * Undefined after that, and after a failure, of which he is told.
 */
export async function ask<T>(answer: Promise<T>, failure?: string): Promise<T | undefined> {
  try {
    return await overlay.loadingWhile(answer)
  } catch (error) {
    if (error instanceof GivenUp) giveUp(answer)
    else reportFailure('question_failed', 'ask error', error, failure)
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

export interface Ending<T> {
  /** What the user reads after success. Who has gone on meanwhile reads "Success" by default. */
  done?: string | ((result: NonNullable<T>) => string) | undefined
  /** Opens what follows. Who has gone on meanwhile reads `done` instead. */
  next?: ((result: NonNullable<T>) => unknown) | undefined
  /** What he reads when it has failed, and surely hasn't been done. */
  failure?: string | undefined
}

/** What isn't over yet, by its name, with what comes after success. */
const open = new Map<string, { over: Promise<boolean>; succeed: (result: never) => void }>()

/**
 * Has something done that spends, creates or changes. It can't be taken back, so who no longer waits is told of its
 * outcome wherever he is. `what` is all that tells it from others: begun again while it is open, it is still done once.
 * Gives whether it was done. Work that gives `false` or `null` hasn't done it, and has told the user why.
 */
export async function act<T>(
  what: string,
  work: () => Promise<T>,
  { done, next, failure }: Ending<T> = {},
): Promise<boolean> {
  const uid = authenticationUIDProvider().value
  const { page } = overlay.state
  const key = `${uid} ${what}`
  let isWaiting = true

  const succeed = (result: NonNullable<T>) => {
    const isHere = isWaiting && overlay.state.page === page
    if (isHere && next) next(result)
    else showCenterToast((typeof done === 'function' ? done(result) : done) ?? (isHere ? '' : tr('Success')))
  }
  const run = async () => {
    // Who has signed in meanwhile has nothing to do with it.
    const isHis = () => !uid || uid === authenticationUIDProvider().value
    try {
      const result = await work()
      if (result === false || result === null) return false
      if (isHis()) open.get(key)!.succeed(result as never)
      return true
    } catch (error) {
      if (isHis()) reportFailure('deed_failed', what.split(' ', 1)[0]!, error, failure)
      return false
    } finally {
      open.delete(key)
    }
  }

  const over = open.get(key)?.over ?? Promise.resolve().then(run)
  open.set(key, { over, succeed })
  await overlay.loadingWhile(over, undefined, true).catch(() => {
    isWaiting = false
  })
  return over
}
