import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
  VomoGameMicAreaModelType,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { tr } from '#/utils/translate'

/**
 * Opens a game for everybody in the room, in place of the seats. If it is open already and the user has minimised it,
 * restores it. If `game` is undefined, closes the open game. Returns false only if opening has failed.
 */
export async function chooseRoomMode(roomId: string, game: VomoGameMicAreaModelType | undefined): Promise<boolean> {
  if (game === undefined) {
    await closeGame(roomId, VomoGameMicAreaModelType.gameDefault)
    return true
  }
  const games = functionGameControllerProvider(roomId)
  const { lobbyType, responseState, currentSelectState } = roomMicAreaStateControllerProvider().state
  if (lobbyType !== game || !responseState) return games.openLobby(game)
  if (roomMicAreaKeepControllerProvider().state) {
    if (!currentSelectState) void games.openLobby(game)
    roomMicAreaKeepControllerProvider().onMaximize()
  }
  return true
}

/** Closes the room's game for everybody, so that only the seats are shown. */
export async function closeGame(roomId: string, game: VomoGameMicAreaModelType): Promise<void> {
  const done = tr('Turn off successfully')
  if (!(await act('lobby', [false, game, roomId], RoomApi.doLobbyAction, { done }))) return
  roomMicAreaStateControllerProvider().closeFunctionGameAward({ isResponseStatusChange: false })
  roomMicAreaStateControllerProvider().resetLobbyType()
}
