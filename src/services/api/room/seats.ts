import { anyJson } from '#/model/record'
import { RoomUserInfo, RoomUserTopInfo } from '#/model/room/room_info'
import { micList, RoomMicOperateResp } from '#/model/room/room_mic'
import { data, dataOr, get, listOf, post, reply, reportFailures, success, withFallback } from '#/services/api/endpoint'
import { inRoom, ofRoom, toUser } from './parameters'

const atSeat = (roomId: string, position: number) => ({ roomId, position })

/** Endpoints for the seats with a microphone, and for the audience of a room. */
export const seats = {
  getRoomMicList: get('/api/room/mic/list/info', ofRoom, dataOr(micList, [])),
  upMic: withFallback(null, post('/api/room/mic/up', atSeat, reply(RoomMicOperateResp))),
  downMic: withFallback(null, post('/api/room/mic/down', atSeat, data(RoomMicOperateResp), 'repeatable')),
  muteMic: reportFailures(null, post('/api/room/mic/mute', atSeat, reply(anyJson), 'repeatable')),
  unMuteMic: reportFailures(null, post('/api/room/mic/unmute', atSeat, reply(anyJson), 'repeatable')),
  lockMic: reportFailures(
    null,
    post(
      '/api/room/mic/lock',
      (roomId: string, position: number, isLock: boolean) => ({ roomId, position, isLock }),
      data(RoomMicOperateResp),
      'repeatable',
    ),
  ),
  roomMicAdjust: reportFailures(
    false,
    post('/api/room/mic/adjust', (roomId: string, micType: number) => ({ roomId, micType }), success),
  ),
  kickDownMic: reportFailures(
    null,
    post(
      '/api/room/mic/kick/down',
      (roomId: string, position: number, targetUid: number) => ({ roomId, position, targetUid }),
      data(RoomMicOperateResp),
    ),
  ),
  inviteUpMic: reportFailures(false, post('/api/room/mic/invite/up', toUser, success)),

  getRoomAudienceList: inRoom([], get('/api/room/list/audience', ofRoom, listOf(RoomUserInfo))),
  roomAudienceTop3ListApi: get('/api/room/audienceTop3', ofRoom, data(RoomUserTopInfo)),
  getRoomUserInfo: get('/api/room/user/get', toUser, data(RoomUserInfo)),
}
