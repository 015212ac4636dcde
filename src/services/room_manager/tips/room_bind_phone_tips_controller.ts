import { StateObject } from '#/state/state_object'

/** Whether the user, who has won coins, is advised to bind a phone number. */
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
