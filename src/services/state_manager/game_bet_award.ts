import { StateObject } from '#/state/state_object'

/** The latest bet award of the user. */
export class GameBetAward extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const gameBetAwardProvider = GameBetAward.provider('gameBetAwardProvider')
