import { confirmOutcome } from '#/services/actions'
import { FreshState } from '#/services/state_manager/fresh_state'
import { serverNow } from '#/utils/server_clock'
import { HOUR } from '#/utils/time'

/** Maximum random delay of the hourly request, in milliseconds, so that not all phones send it in the same second. */
const SPREAD = 30_000

/**
 * State that the server resets every day. It is loaded again every hour, since the server's day may begin at any full
 * hour.
 */
export abstract class DailyState<T> extends FreshState<T> {
  override build(): Promise<T> {
    this.after(HOUR - (serverNow() % HOUR) + Math.random() * SPREAD, () => this.invalidate())
    return super.build()
  }

  /**
   * Returns the result of a request that must not be sent twice. If its response gets lost, this loads the state again,
   * and `found` derives the result from it. If `found` returns false, the request has failed.
   */
  protected resultOf<R>(request: Promise<R>, found: (state: T) => R | false): Promise<R> {
    request.catch(() => this.invalidate())
    return confirmOutcome(request, async () => found(await this.future))
  }
}
