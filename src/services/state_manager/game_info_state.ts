import { StateObject } from '#/state/state_object'

interface GameInfo {
  readonly event: string
  readonly payload: unknown
}
/** The latest push from the server for the web game that is open. The game's page listens to this. */
export class GameInfoState extends StateObject<GameInfo | null> {
  build(): GameInfo | null {
    return null
  }
}
export const gameInfoStateProvider = GameInfoState.provider('gameInfoStateProvider')
