import type { FaceModel } from '#/model/room/face'
import { StateObject } from '#/state/state_object'

/** Whether an animation of a game has ended. All who show the game know of it, so that none begins it again. */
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

/** Whether one of the three digits of a lucky number has come to rest. */
export const luckyDigitState = (digit: 1 | 2 | 3, id: string) => roomGameFaceStateProvider(`luck_num_v${digit}_${id}`)

/** All that a game shows one after the other. The last one ends it. */
export const stagesOf = ({ isLuckyNumber }: FaceModel, id: string): readonly RoomGameFaceState[] => [
  roomGameFaceStateProvider(id),
  ...(isLuckyNumber ? ([1, 2, 3] as const).map((digit) => luckyDigitState(digit, id)) : []),
]
