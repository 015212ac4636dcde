import { StateObject } from '#/state/state_object'

/** The latest award that the user got from bets in a game, as pushed by the server; 0 before the first one. */
export class GameBetAward extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const gameBetAwardProvider = GameBetAward.provider('gameBetAwardProvider')
