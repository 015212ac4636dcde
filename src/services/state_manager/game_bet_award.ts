import { StateObject } from '#/state/state_object'

/** The user's latest award from a bet in a game, as pushed by the server. */
export class GameBetAward extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const gameBetAwardProvider = GameBetAward.provider('gameBetAwardProvider')
