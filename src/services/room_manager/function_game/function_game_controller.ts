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

/** What can take the middle of a room: its seats or, with a game, that. */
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

/** The place at which a room offers to open a game. */
const TOOLS = 7

/** At which places the server offers which games and functions, in a room or, without an id, outside of rooms. */
export class FunctionGameController extends AsyncRoomState<readonly FunctionResourceModel[]> {
  build() {
    return ConfigApi.getFunctionList2(this.roomId)
  }

  /** As `isContain`, once the server has told. */
  async offers(game: number, position: number): Promise<boolean> {
    await this.ensureLoaded().catch(() => {})
    return this.isContain(game, position)
  }

  /** Whether the server offers a game at one of the places where games begin. */
  isContain(game: number, position: number): boolean {
    return !!this.value?.some((entry) => entry.isAt(game, position))
  }

  /** What owner and managers can choose for the room. */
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

  /** Gives a game the middle of the room. Whether the server has done it. */
  async openLobby(game: VomoGameMicAreaModelType): Promise<boolean> {
    const isOpen = await act('lobby', [true, game, this.roomId], RoomApi.doLobbyAction)
    if (!isOpen || roomManagerProvider().currentRoomID !== this.roomId) return false
    roomMicAreaStateControllerProvider().openFunctionGameAward({ isResponseStatusChange: true, lobbyType: game })
    roomMicAreaKeepControllerProvider().invalidate()
    return true
  }
}
export const functionGameControllerProvider = FunctionGameController.provider('functionGameControllerProvider')
