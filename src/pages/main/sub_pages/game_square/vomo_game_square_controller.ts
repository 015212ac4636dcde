import { HomeListModel } from '#/model/home/home_list_model'
import { FunctionGameRecordListModel } from '#/model/room/function_game'
import { ask } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { PushedState } from '#/services/long_link/pushed_state'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncStateObject } from '#/state/state_object'
import { randomItem } from '#/utils/numbers'

type Wins = readonly FunctionGameRecordListModel[]

const HOT_ROOMS = 8

/**
 * The latest prizes that users have won in any game, newest first. The server pushes new ones. Those that are meant for
 * other countries are left out.
 */
export class VomoGameSquareController extends PushedState<Wins> {
  protected get channel() {
    return longLinkGlobalLobbyHandlerProvider()
  }

  build(): Promise<Wins> {
    this.onPush('RoomLobbyWinEvent', FunctionGameRecordListModel, (win) => this.insertData(win))
    return RoomApi.getFunctionLobbyList('')
  }

  insertData(win: FunctionGameRecordListModel): void {
    if (!canShowPrizeNotification(win)) return
    this.patch((wins) => [win, ...wins.slice(0, wins.length > 100 ? Math.max(0, 190 - wins.length) : undefined)])
  }
}
export const vomoGameSquareControllerProvider = VomoGameSquareController.provider('vomoGameSquareControllerProvider')

/**
 * Rooms in which a game can be opened. `shown` has the rooms from the home page, each as JSON. If it is empty, the
 * server recommends up to 8 rooms.
 */
export class HotRooms extends AsyncStateObject<readonly HomeListModel[]> {
  constructor(readonly shown: readonly string[] = []) {
    super()
  }

  build() {
    if (this.shown.length) return this.shown.map((room) => HomeListModel.fromJson(JSON.parse(room)))
    return HomeApi.homeRecommendList(1, null, []).then((rooms) => rooms.slice(0, HOT_ROOMS))
  }

  /** Enters a random one of the rooms, and opens the game there. Does nothing if there is no room. */
  async enterRoomFromGame(gameURL: string): Promise<void> {
    const room = randomItem((await ask(this.ensureLoaded())) ?? [])
    if (room)
      await roomManagerProvider().tryEnterRoom(room.roomId, { gameURL, fromUid: room.uid, isShowInviteTips: true })
  }
}
export const hotRoomsProvider = HotRooms.provider('hotRoomsProvider')
