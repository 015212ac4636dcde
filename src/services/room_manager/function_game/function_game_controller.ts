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

/** Something that can be shown in the middle of a room: the seats or, if `game` is set, that game. */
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

/** Number of the position "tools menu of a room", from which games are opened. */
const TOOLS = 7

/**
 * The games and functions that the server offers, each with the positions in the app where it is offered. Without a
 * room id, these are the ones outside of rooms.
 */
export class FunctionGameController extends AsyncRoomState<readonly FunctionResourceModel[]> {
  build() {
    return ConfigApi.getFunctionList2(this.roomId)
  }

  /** Like `isContain`, but waits until the list has been loaded. */
  async offers(game: number, position: number): Promise<boolean> {
    await this.ensureLoaded().catch(() => {})
    return this.isContain(game, position)
  }

  /** Returns whether the server offers a game at a position. Each number stands for a place in the app. */
  isContain(game: number, position: number): boolean {
    return !!this.value?.some((entry) => entry.isAt(game, position))
  }

  /** Returns what the owner and the managers can show in the middle of the room. */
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

  /** Opens a game for everybody in the room, in place of the seats. Returns whether the server has accepted that. */
  async openLobby(game: VomoGameMicAreaModelType): Promise<boolean> {
    const isOpen = await act('lobby', [true, game, this.roomId], RoomApi.doLobbyAction)
    if (!isOpen || roomManagerProvider().currentRoomID !== this.roomId) return false
    roomMicAreaStateControllerProvider().openFunctionGameAward({ isResponseStatusChange: true, lobbyType: game })
    roomMicAreaKeepControllerProvider().invalidate()
    return true
  }
}
export const functionGameControllerProvider = FunctionGameController.provider('functionGameControllerProvider')
