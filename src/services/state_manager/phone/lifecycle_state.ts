import { type AppLifecycleState, lifecycle } from '#/platform/lifecycle'
import { StateObject } from '#/state/state_object'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'

/** Where the application stands between the screen and its end. */
export class LifecycleState extends StateObject<AppLifecycleState> {
  isHidden = false
  isInactive = false

  build(): AppLifecycleState {
    VomoFpsMonitor.start()
    this.onDispose(lifecycle.listen((state) => this.#enter(state)))
    return 'resumed'
  }

  get isInBackground(): boolean {
    return this.isHidden && this.isInactive
  }

  /** Listeners still see the former flags. */
  #enter(state: AppLifecycleState) {
    this.state = state
    if (state === 'resumed') {
      VomoFpsMonitor.start()
      this.isHidden = this.isInactive = false
    } else {
      VomoFpsMonitor.stop()
      this.isHidden ||= state === 'hidden'
      this.isInactive ||= state === 'inactive'
    }
  }
}
export const lifecycleStateProvider = LifecycleState.provider('lifecycleStateProvider', { ofPhone: true })
