import { confirmOutcome } from '#/services/actions'
import { FreshState } from '#/services/state_manager/fresh_state'
import { serverNow } from '#/utils/server_clock'
import { HOUR } from '#/utils/time'

/** Milliseconds. Not all phones ask in the same second. */
const SPREAD = 30_000

/** What the server counts by days. Its day begins with some full hour, so each of them may bring a new one. */
export abstract class DailyState<T> extends FreshState<T> {
  override build(): Promise<T> {
    this.after(HOUR - (serverNow() % HOUR) + Math.random() * SPREAD, () => this.invalidate())
    return super.build()
  }

  /** The answer to a request that must not be sent twice. When it got lost, `found` looks for it in the new state. */
  protected resultOf<R>(request: Promise<R>, found: (state: T) => R | false): Promise<R> {
    request.catch(() => this.invalidate())
    return confirmOutcome(request, async () => found(await this.future))
  }
}
