import { type AppLifecycleState, lifecycle } from '#/platform/lifecycle'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'

/** The lifecycle state of the application: in front, in the background, or about to end. */
export class LifecycleState extends StateObject<AppLifecycleState> {
  isHidden = false
  isInactive = false

  build(): AppLifecycleState {
    this.onDispose(lifecycle.listen((state) => this.#enter(state)))
    return 'resumed'
  }

  get isInBackground(): boolean {
    return this.isHidden && this.isInactive
  }

  /** Changes the flags after the state, so listeners still see the previous ones. */
  #enter(state: AppLifecycleState) {
    this.state = state
    if (state === 'resumed') {
      this.isHidden = this.isInactive = false
    } else {
      this.isHidden ||= state === 'hidden'
      this.isInactive ||= state === 'inactive'
    }
  }
}
export const lifecycleStateProvider = LifecycleState.provider('lifecycleStateProvider', { ofPhone: true })

/** Time in the background after which lists are loaded again, in milliseconds. */
const LONG_ABSENCE = 10 * MINUTE

/** Calls back when the user returns after more than 10 minutes. */
export function afterAbsence(hear: () => void): Unsubscribe {
  let since = Number.POSITIVE_INFINITY
  return lifecycleStateProvider().listen((state) => {
    if (state === 'paused') since = Date.now()
    else if (state === 'resumed' && Date.now() - since > LONG_ABSENCE) hear()
  })
}
