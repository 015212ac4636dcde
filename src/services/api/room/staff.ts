import { RoomSreenSilcenRes } from '#/model/room/room_chat'
import { RoomUserInfo } from '#/model/room/room_info'
import { RoomMicOperateResp } from '#/model/room/room_mic'
import { data, get, listOf, noParameters, post, reportFailures, success } from '#/services/api/endpoint'
import { ofRoom, toUser } from './parameters'

/** Endpoints for the owner and the managers of a room. */
export const staff = {
  getManagerList: get('/api/room/manager/get/info', ofRoom, listOf(RoomUserInfo)),
  addManager: reportFailures(null, post('/api/room/manager/add', toUser, data(RoomMicOperateResp), 'repeatable')),
  removeManager: reportFailures(null, post('/api/room/manager/cancel', toUser, data(RoomMicOperateResp), 'repeatable')),
  getRoomBlackList: get('/api/room/manager/blacklist', ofRoom, listOf(RoomUserInfo)),
  /** Removes a user from the room's block list. Returns null if the request failed. */
  removeRoomBlack: reportFailures(null, post('/api/room/manager/removeBlacklist', toUser, success, 'repeatable')),
  getSilenceList: get('/api/room/manager/silenceList', ofRoom, listOf(RoomUserInfo)),
  /**
   * Type 1 forbids a user to write in the room's chat; `timeType` is an option from `getRoomSilenceOption` and sets for
   * how long. Type 2 allows it again. Returns null if the request failed.
   */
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
  /** Kicks a user out of the room. Type 1 is for a day, 2 is permanent. */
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
