import { StateObject } from '#/state/state_object'

/** The latest bet award of the user. */
export class GameBetAward extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const gameBetAwardProvider = GameBetAward.provider('gameBetAwardProvider')

/** How many purchases have been delivered while web pages listen. */
export class PaymentState extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const paymentStateProvider = PaymentState.provider('paymentStateProvider')

interface GameInfo {
  readonly event: string
  readonly payload: unknown
}
/** The latest push for the open web game. */
export class GameInfoState extends StateObject<GameInfo | null> {
  build(): GameInfo | null {
    return null
  }
}
export const gameInfoStateProvider = GameInfoState.provider('gameInfoStateProvider')
