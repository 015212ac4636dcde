import { StateObject } from '#/state/state_object'

/** The games that a room can open, with the server's numbers. */
export const VomoGameMicAreaModelType = {
  unknown: 0,
  /** "Win". */
  gameDefault: 1,
  /** "Treasure". */
  gameMining: 2,
  systemMsg: 4,
  gameSquare: 7,
  gameGrandPrize: 8,
  gameMenu: 11,
} as const
export type VomoGameMicAreaModelType = (typeof VomoGameMicAreaModelType)[keyof typeof VomoGameMicAreaModelType]

const gameOf = (lobbyType: number) => Object.values(VomoGameMicAreaModelType).find((game) => game === lobbyType)

interface RoomMicAreaStateModel {
  /** The game shows in place of the seats. */
  readonly currentSelectState: boolean
  /** The game is open, as the server last told. */
  readonly responseState: boolean
  readonly lobbyType: VomoGameMicAreaModelType
}

/** The game of the room that the user is in. */
export class RoomMicAreaStateController extends StateObject<RoomMicAreaStateModel> {
  build(): RoomMicAreaStateModel {
    return { currentSelectState: false, responseState: false, lobbyType: VomoGameMicAreaModelType.unknown }
  }

  /** Takes over what the server tells. Status 1 is an open game. Without a lobby type it is the one from before. */
  set(status: number, lobbyType: number): void {
    const game = gameOf(lobbyType)
    const isOpen = status === 1 && game !== undefined
    this.state = { currentSelectState: isOpen, responseState: isOpen, lobbyType: game || this.state.lobbyType }
  }

  resetLobbyType(): void {
    this.state = { ...this.state, lobbyType: VomoGameMicAreaModelType.unknown }
  }

  /** What is left out stays as it is. */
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

/** Whether the user has put the game aside to see the seats; null until he does so or brings it back. */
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
