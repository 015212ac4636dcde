import type { FaceModel } from '#/model/room/face'
import { StateObject } from '#/state/state_object'

/**
 * Whether an animation of a game face (an emoji with a random result) has ended. All views of it share this, so that
 * none plays it again.
 */
export class RoomGameFaceState extends StateObject<boolean> {
  constructor(readonly key: string) {
    super()
  }

  build(): boolean {
    return false
  }

  ok(): void {
    if (!this.state) this.state = true
  }

  delayOK(milliseconds: number): void {
    this.after(milliseconds, () => this.ok())
  }
}
export const roomGameFaceStateProvider = RoomGameFaceState.provider('roomGameFaceStateProvider')

/** Returns the state of one of the three digits of a lucky number. It is true once the digit has stopped. */
export const luckyDigitState = (digit: 1 | 2 | 3, id: string) => roomGameFaceStateProvider(`luck_num_v${digit}_${id}`)

/** Returns the states of all animations of a game, in order. The game has ended when the last one is true. */
export const stagesOf = ({ isLuckyNumber }: FaceModel, id: string): readonly RoomGameFaceState[] => [
  roomGameFaceStateProvider(id),
  ...(isLuckyNumber ? ([1, 2, 3] as const).map((digit) => luckyDigitState(digit, id)) : []),
]
