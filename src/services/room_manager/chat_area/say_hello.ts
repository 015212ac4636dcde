import { RoomScreenMsg } from '#/model/room/room_chat'
import type { RoomUserInfo } from '#/model/room/room_info'
import { RoomApi } from '#/services/api/room_api'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { roomUserRankListProvider } from '#/services/room_manager/room_audience'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { roomMsgProvider } from './room_msg'

/**
 * Largest number of users in a room at which a greeting loads the list of all of them. In a crowd, each new user would
 * load megabytes.
 */
const MOST_USERS = 50

/**
 * Greets the signed-in user if they came to the room through another one (`fromUid`), such as from a profile. The
 * greeting seems to come from that user or, if they are absent, from the owner or a manager. It appears at their seat,
 * or in the chat if they have none or a game hides the seats. Nobody else sees it.
 */
export async function sayHello(roomId: string, fromUid: number | undefined): Promise<void> {
  const me = myUserInfoProvider().value?.userBaseInfo
  if (!fromUid || !me || fromUid === me.uid) return
  const users = await possibleHosts(roomId, fromUid)
  const present = (uid: number | undefined) => users.find(({ userBase }) => userBase.uid === uid)?.userBase
  const host = present(fromUid)
  const seats = roomMicDataListProvider(roomId)
  const seat = host ? seats.findMicById(fromUid) : seats.findOwnerOrManagerOnMic()
  if (seat && !roomMicAreaStateControllerProvider().state.currentSelectState)
    return roomMicSeatControllerProvider.existing(roomId, seat.position)?.addWelcome()

  const from = host ?? present(roomInfoDataProvider(roomId).value?.detailInfo.roomUid)
  const msg = host
    ? `@${me.nick} ${tr('Come on the mic and chat with me')}`
    : tr("I'm here, welcome @{} into the room", me.nick)
  if (from)
    roomMsgProvider(roomId).addMsg(
      new RoomScreenMsg({ from, msg, event: 'RoomScreenMessageEvent', msgID: `${Date.now()}` }),
    )
}

/**
 * Returns users who are in the room. In a crowd, these are only those on seats and the top of the audience, since no
 * request tells whether a single user is there.
 */
async function possibleHosts(roomId: string, fromUid: number): Promise<readonly RoomUserInfo[]> {
  const seated = roomMicDataListProvider(roomId).onMicList.map((seat) => seat.roomUserBaseDto!)
  if (seated.some(({ userBase }) => userBase.uid === fromUid)) return seated
  const top = await roomUserRankListProvider(roomId).future.catch(() => null)
  if (top && top.audienceCount > MOST_USERS) return [...seated, ...top.roomAudience]
  return RoomApi.getRoomAudienceList(roomId).catch(() => [])
}
