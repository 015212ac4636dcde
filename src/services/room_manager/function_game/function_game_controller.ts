import type { AssetImage } from '#/gen/assets'
import type { FunctionResourceModel } from '#/model/room/function_resource'
import { act } from '#/services/actions'
import { ConfigApi } from '#/services/api/config_api'
import { RoomApi } from '#/services/api/room_api'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
  VomoGameMicAreaModelType,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import type { Text } from '#/utils/translate'

/** A choice for the middle of the room: the game that is set in `game` or, without one, the seats. */
interface RoomModel {
  readonly title: Text
  readonly icon: AssetImage
  readonly game?: VomoGameMicAreaModelType
}
const { gameDefault, gameMining } = VomoGameMicAreaModelType
const models: readonly RoomModel[] = [
  { title: 'Chat', icon: 'assets/images/ic_chat.webp' },
  { title: 'Win', icon: 'assets/images/ic_outline_win.webp', game: gameDefault },
  { title: 'Treasure', icon: 'assets/images/ic_outline_mining.webp', game: gameMining },
]

/** The server's number for the tools menu of a room. Only games that it offers at this position can be opened there. */
const TOOLS = 7

/**
 * The games that the server offers in a room, each with the numbers of the positions in the app where it may appear.
 * With an empty room id, the games outside of rooms.
 */
export class FunctionGameController extends AsyncRoomState<readonly FunctionResourceModel[]> {
  build() {
    return ConfigApi.getFunctionList2(this.roomId)
  }

  /**
   * Waits for the list of games, then returns whether the server offers the game at the position. Returns false if the
   * list can't be loaded.
   */
  async offers(game: number, position: number): Promise<boolean> {
    await this.ensureLoaded().catch(() => {})
    return this.isContain(game, position)
  }

  /**
   * Returns whether the server offers a game at a position: the number of a place in the app, such as a menu. Returns
   * false until the list of games has been loaded.
   */
  isContain(game: number, position: number): boolean {
    return !!this.value?.some((entry) => entry.isAt(game, position))
  }

  /**
   * Returns the choices for the middle of the room: the seats, and each game that the server offers in the tools menu.
   */
  getRoomModelList(): readonly RoomModel[] {
    return models.filter(({ game }) => game === undefined || this.isContain(game, TOOLS))
  }

  openBigWin(): Promise<void> {
    return this.#open(gameDefault)
  }

  openTreasure(): Promise<void> {
    return this.#open(gameMining)
  }

  async #open(game: VomoGameMicAreaModelType) {
    if (!(await this.offers(game, TOOLS)) || roomMicAreaStateControllerProvider().state.currentSelectState) return
    await this.openLobby(game)
  }

  /**
   * Opens a game for everybody in the room, in place of the seats. Returns false if the server hasn't accepted that, or
   * if the user has left the room in the meantime.
   */
  async openLobby(game: VomoGameMicAreaModelType): Promise<boolean> {
    const isOpen = await act('lobby', [true, game, this.roomId], RoomApi.doLobbyAction)
    if (!isOpen || roomManagerProvider().currentRoomID !== this.roomId) return false
    roomMicAreaStateControllerProvider().openFunctionGameAward({ isResponseStatusChange: true, lobbyType: game })
    roomMicAreaKeepControllerProvider().invalidate()
    return true
  }
}
export const functionGameControllerProvider = FunctionGameController.provider('functionGameControllerProvider')
