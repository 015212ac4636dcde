import { StateObject } from '#/state/state_object'

/**
 * True while the hint is shown that the user should bind a phone number. A push from the server shows it for some
 * minutes.
 */
export class RoomBindPhoneTipsController extends StateObject<boolean> {
  build(): boolean {
    return false
  }

  showFor(milliseconds: number): void {
    this.state = true
    this.after(milliseconds, () => this.hide())
  }

  hide(): void {
    this.state = false
  }
}
export const roomBindPhoneTipsControllerProvider = RoomBindPhoneTipsController.provider(
  'roomBindPhoneTipsControllerProvider',
  { keepAlive: true },
)
