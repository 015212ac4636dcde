import { StateObject } from '#/state/state_object'

/** The types of games, with the server's numbers. */
export const VomoGameMicAreaModelType = {
  unknown: 0,
  /** The game that users know as "Win". */
  gameDefault: 1,
  /** The game that users know as "Treasure". */
  gameMining: 2,
  systemMsg: 4,
  gameSquare: 7,
  gameGrandPrize: 8,
  gameMenu: 11,
} as const
export type VomoGameMicAreaModelType = (typeof VomoGameMicAreaModelType)[keyof typeof VomoGameMicAreaModelType]

const gameOf = (lobbyType: number) => Object.values(VomoGameMicAreaModelType).find((game) => game === lobbyType)

interface RoomMicAreaStateModel {
  /** Whether this user sees the game in place of the seats. False after they have minimized it. */
  readonly currentSelectState: boolean
  /** Whether a game is open in the room. True even if this user has minimized it. */
  readonly responseState: boolean
  readonly lobbyType: VomoGameMicAreaModelType
}

/** The game that is open in the room of the user, and whether they see it or the seats. */
export class RoomMicAreaStateController extends StateObject<RoomMicAreaStateModel> {
  build(): RoomMicAreaStateModel {
    return { currentSelectState: false, responseState: false, lobbyType: VomoGameMicAreaModelType.unknown }
  }

  /**
   * Applies the server's state: shows the game if `status` is 1, otherwise the seats. If `lobbyType` is 0 or unknown,
   * keeps the type of the last game.
   */
  set(status: number, lobbyType: number): void {
    const game = gameOf(lobbyType)
    const isOpen = status === 1 && game !== undefined
    this.state = { currentSelectState: isOpen, responseState: isOpen, lobbyType: game || this.state.lobbyType }
  }

  resetLobbyType(): void {
    this.state = { ...this.state, lobbyType: VomoGameMicAreaModelType.unknown }
  }

  /** Shows the game in place of the seats, only on this phone. Options that are left out keep their value. */
  openFunctionGameAward({
    isResponseStatusChange: responseState = this.state.responseState,
    lobbyType = this.state.lobbyType,
  }: {
    isResponseStatusChange?: boolean
    lobbyType?: VomoGameMicAreaModelType
  } = {}): void {
    this.state = { currentSelectState: true, responseState, lobbyType }
  }

  closeFunctionGameAward({ isResponseStatusChange: responseState = this.state.responseState } = {}): void {
    this.state = { ...this.state, currentSelectState: false, responseState }
  }
}
export const roomMicAreaStateControllerProvider = RoomMicAreaStateController.provider(
  'roomMicAreaStateControllerProvider',
)

/** True if the user has minimized the game to see the seats, false if they have opened it again. Null before that. */
export class RoomMicAreaKeepController extends StateObject<boolean | null> {
  build(): boolean | null {
    return null
  }

  onMinimize(): void {
    roomMicAreaStateControllerProvider().closeFunctionGameAward()
    this.state = true
  }

  onMaximize(): void {
    roomMicAreaStateControllerProvider().openFunctionGameAward()
    this.state = false
  }
}
export const roomMicAreaKeepControllerProvider = RoomMicAreaKeepController.provider('roomMicAreaKeepControllerProvider')
