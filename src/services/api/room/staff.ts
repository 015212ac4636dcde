import { RoomSreenSilcenRes } from '#/model/room/room_chat'
import { RoomUserInfo } from '#/model/room/room_info'
import { RoomMicOperateResp } from '#/model/room/room_mic'
import { data, get, listOf, noParameters, post, reportFailures, success } from '#/services/api/endpoint'
import { ofRoom, toUser } from './parameters'

/** What the owner and the managers do. */
export const staff = {
  getManagerList: get('/api/room/manager/get/info', ofRoom, listOf(RoomUserInfo)),
  addManager: reportFailures(null, post('/api/room/manager/add', toUser, data(RoomMicOperateResp), 'repeatable')),
  removeManager: reportFailures(null, post('/api/room/manager/cancel', toUser, data(RoomMicOperateResp), 'repeatable')),
  getRoomBlackList: get('/api/room/manager/blacklist', ofRoom, listOf(RoomUserInfo)),
  /** Nothing when the request failed. */
  removeRoomBlack: reportFailures(null, post('/api/room/manager/removeBlacklist', toUser, success, 'repeatable')),
  getSilenceList: get('/api/room/manager/silenceList', ofRoom, listOf(RoomUserInfo)),
  /** Type 1 silences for the time of an option, 2 ends it. Nothing when the request failed. */
  roomSilence: reportFailures(
    null,
    post(
      '/api/room/manager/silence',
      (roomId: string, type: number, targetUid: number, timeType: number | null = null) => ({
        roomId,
        type,
        targetUid,
        timeType,
      }),
      success,
      'repeatable',
    ),
  ),
  getRoomSilenceOption: get('/api/room/manager/silenceOption', noParameters, listOf(RoomSreenSilcenRes)),
  /** Type 1 for a day, 2 for good. */
  kickOutRoom: reportFailures(
    false,
    post(
      '/api/room/kick/out',
      (targetUid: number, roomId: string, type: number) => ({ roomId, targetUid, type }),
      success,
      'repeatable',
    ),
  ),
}
