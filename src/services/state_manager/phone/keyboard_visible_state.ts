import { keyboard } from '#/platform/keyboard'
import { StateObject } from '#/state/state_object'

/** Whether the soft keyboard is up. */
export class KeyboardVisibleState extends StateObject<boolean> {
  build(): boolean {
    this.onDispose(
      keyboard.listen((isVisible) => {
        this.state = isVisible
      }),
    )
    return false
  }
}
export const keyboardVisibleStateProvider = KeyboardVisibleState.provider('keyboardVisibleStateProvider', {
  ofPhone: true,
})
