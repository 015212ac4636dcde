import { HomeListModel } from '#/model/home/home_list_model'
import { FunctionGameRecordListModel } from '#/model/room/function_game'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { HeardState } from '#/services/long_link/heard_state'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { anyOf } from '#/utils/numbers'

type Wins = readonly FunctionGameRecordListModel[]

const HOT_ROOMS = 8

/** Who has just won in any game, the newest first; and the rooms where one can play. */
export class VomoGameSquareController extends HeardState<Wins> {
  hotRooms: readonly HomeListModel[] = []

  protected get channel() {
    return longLinkGlobalLobbyHandlerProvider()
  }

  build(): Promise<Wins> {
    this.hear('RoomLobbyWinEvent', FunctionGameRecordListModel, (win) => this.insertData(win))
    return RoomApi.getFunctionLobbyList('')
  }

  insertData(win: FunctionGameRecordListModel): void {
    if (!canShowPrizeNotification(win)) return
    this.fold((wins) => [win, ...wins.slice(0, wins.length > 100 ? Math.max(0, 190 - wins.length) : undefined)])
  }

  /** Takes over the rooms that the home shows, each as JSON, or asks for some. */
  async initHotRoomData(rooms: readonly string[] = []): Promise<void> {
    this.hotRooms = rooms.length
      ? rooms.map((room) => HomeListModel.fromJson(JSON.parse(room)))
      : (await HomeApi.homeRecommendList(1, null, []).catch(() => this.hotRooms)).slice(0, HOT_ROOMS)
    this.announce()
  }

  /** Leads into one of the hot rooms, where the game opens. */
  enterRoomFromGame(gameURL: string): void {
    const room = anyOf(this.hotRooms)
    if (room)
      void roomManagerProvider().tryEnterRoom(room.roomId, { gameURL, fromUid: room.uid, isShowInviteTips: true })
  }
}
export const vomoGameSquareControllerProvider = VomoGameSquareController.provider('vomoGameSquareControllerProvider')
