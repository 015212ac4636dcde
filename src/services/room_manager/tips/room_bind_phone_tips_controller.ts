import { StateObject } from '#/state/state_object'

/** Whether a hint is shown that the user should bind a phone number. The server sends it after they have won coins. */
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
