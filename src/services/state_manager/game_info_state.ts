import { StateObject } from '#/state/state_object'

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
