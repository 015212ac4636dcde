import { type AppLifecycleState, lifecycle } from '#/platform/lifecycle'
import { Notifier, type Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'

/** The lifecycle state of the application: in front, in the background, or about to end. */
export class LifecycleState extends StateObject<AppLifecycleState> {
  isHidden = false
  isInactive = false
  /** Notifies its listeners when the user returns from another window, and this one has stayed visible. */
  readonly focused = new Notifier<void>(undefined)

  build(): AppLifecycleState {
    this.onDispose(lifecycle.listen((state) => this.#enter(state)))
    this.onDispose(lifecycle.onFocus(() => this.focused.notifyListeners()))
    return 'resumed'
  }

  get isInBackground(): boolean {
    return this.isHidden && this.isInactive
  }

  /**
   * Sets the new state first, and then `isHidden` and `isInactive`. So listeners of the state still see the old values
   * of these two.
   */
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

/** Calls back whenever the user returns to the application, from the background or from another window. */
export function onReturn(listener: () => void): Unsubscribe {
  const lifecycle = lifecycleStateProvider()
  const ends = [lifecycle.listen((state) => state === 'resumed' && listener()), lifecycle.focused.listen(listener)]
  return () => ends.forEach((end) => void end())
}

/** Lists are loaded again if the application was in the background for longer than this, in milliseconds. */
const LONG_TIME_AWAY = 10 * MINUTE

/** Calls back whenever the user returns to the application after more than 10 minutes in the background. */
export function onLateReturn(onReturn: () => void): Unsubscribe {
  let since = Number.POSITIVE_INFINITY
  return lifecycleStateProvider().listen((state) => {
    if (state === 'paused') since = Date.now()
    else if (state === 'resumed' && Date.now() - since > LONG_TIME_AWAY) onReturn()
  })
}
