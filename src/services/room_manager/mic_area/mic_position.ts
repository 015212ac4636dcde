import { StateObject } from '#/state/state_object'

export interface Point {
  readonly x: number
  readonly y: number
}

/** Where on the screen the seats are, in pixels. Seat 0 has entry 1. */
export class MicPosition extends StateObject<readonly Point[]> {
  build(): readonly Point[] {
    return Array(50).fill({ x: innerWidth / 2, y: (38 * innerWidth) / 375 })
  }

  setPosition(point: Point, seat: number): void {
    this.state = this.state.with(seat + 1, point)
  }
}
export const micPositionProvider = MicPosition.provider('micPositionProvider')
