import { BaseServerResponse } from '../../model/common/server_response'
import { anyJson, bool, int, list, text } from '../../model/record'
import type { SendRoomMsgRequest } from '../../model/room/room_chat'
import { EnterRoomRequest, EnterRoomResp, RoomInfo, RoomUserInfo, RoomUserTopInfo } from '../../model/room/room_info'
import { RoomMicModel, RoomMicOperateResp } from '../../model/room/room_mic'
import { RoomSreenSilcenRes } from '../../model/room/room_silence'
import { Logger } from '../../utils/logger/logger'
import {
  completion,
  data,
  dataOr,
  facade,
  get,
  guarded,
  listOf,
  none,
  post,
  reply,
  required,
  success,
} from './endpoint'
import { activities } from './room/activities'
import { gifts } from './room/gifts'
import { inRoom, ofRoom, toUser } from './room/parameters'

const atSeat = (roomId: string, position: number) => ({ roomId, position })

const enter = post(
  '/api/room/inRoom',
  (roomId: string, { password = '', followUid = 0, appVersion = '' }: EnterOptions) =>
    new EnterRoomRequest({ roomId, roomPasswd: password, followUid, appVersion }),
  required(EnterRoomResp),
  'repeatable',
)
interface EnterOptions {
  /** Sealed. */
  password?: string | undefined
  /** The user who is being followed into the room. */
  followUid?: number | undefined
  appVersion: string
}

interface RoomSettings {
  roomId: string
  title?: string | undefined
  avatar?: string | undefined
  roomDesc?: string | undefined
  roomLock: boolean | null
  /** Sealed; empty for none. */
  roomPasswd: string | null
}

export const RoomApi = facade('RoomApi', {
  async enterRoom(roomId: string, options: EnterOptions): Promise<EnterRoomResp> {
    const entered = await enter(roomId, options)
    Logger.user('enter_room', `roomId=${roomId}, followUid=${options.followUid ?? 0}`)
    return entered
  },
  exitRoom: guarded(null, post('/api/room/outRoom', ofRoom, reply(anyJson), 'repeatable')),
  createRoom: post(
    '/api/room/openRoom',
    (avatar: string, language: string, roomDesc: string, title: string) => ({ avatar, title, roomDesc, language }),
    dataOr(text, ''),
  ),
  getRoomInfo: guarded(null, get('/api/room/get/info', ofRoom, data(RoomInfo))),
  updateRoomInfo: guarded(
    null,
    post(
      '/api/room/update/info',
      ({ roomId, title, avatar, roomDesc, roomLock, roomPasswd }: RoomSettings) => ({
        roomId,
        title,
        avatar,
        roomDesc,
        roomLock,
        roomPasswd,
      }),
      (body) => BaseServerResponse.fromJson(body),
    ),
  ),
  getRoomMode: guarded(0, post('/api/room/mode/get', ofRoom, dataOr(int, 0), 'repeatable')),
  checkInRoom: guarded(null, get('/api/room/exist_in_room', ofRoom, data(bool))),
  roomReconnectReport: guarded(false, post('/api/room/reconnect/report', ofRoom, success, 'repeatable')),
  roomMicHeartbeat: post('/api/room/mic/heartbeat', (roomId: string, uid: number) => ({ roomId, uid }), data(anyJson)),
  /** The token for a channel of the long link; empty when there is none. */
  genGlobalToken: guarded(
    '',
    get('/api/room/genGlobalToken', (channel: string) => ({ channel }), required(text)),
  ),
  reportChannelState: guarded(
    null,
    post(
      '/api/room/audio-channel/report-state',
      (clientTs: number, durationSeconds: number, micStatus: string, roomId: string, subStatus: string) => ({
        roomId,
        micStatus,
        subStatus,
        durationSeconds,
        clientTs,
      }),
      data(bool),
    ),
    'closeAgoraChannel',
  ),
  followRoom: guarded(null, post('/api/follow/room/saveFollow', ofRoom, reply(anyJson))),
  getHotScore: guarded(null, get('/api/room/getHotScore', ofRoom, data(int))),
  sendRoomChatMsg: guarded(
    undefined,
    post('/api/room/msg/push', (request: SendRoomMsgRequest) => request, completion),
  ),
  sendWebCome: guarded(
    undefined,
    post('/api/room/msg/pushWelcomeContent', (language: string, roomId: string) => ({ roomId, language }), completion),
  ),

  getRoomMicList: guarded([], get('/api/room/mic/list/info', ofRoom, listOf(RoomMicModel))),
  upMic: guarded(null, post('/api/room/mic/up', atSeat, reply(RoomMicOperateResp))),
  downMic: guarded(null, post('/api/room/mic/down', atSeat, data(RoomMicOperateResp))),
  muteMic: guarded(null, post('/api/room/mic/mute', atSeat, reply(anyJson))),
  unMuteMic: guarded(null, post('/api/room/mic/unmute', atSeat, reply(anyJson))),
  lockMic: guarded(
    null,
    post(
      '/api/room/mic/lock',
      (roomId: string, position: number, isLock: boolean) => ({ roomId, position, isLock }),
      data(RoomMicOperateResp),
    ),
  ),
  roomMicAdjust: guarded(
    false,
    post('/api/room/mic/adjust', (roomId: string, micType: number) => ({ roomId, micType }), success),
  ),
  kickDownMic: guarded(
    null,
    post(
      '/api/room/mic/kick/down',
      (roomId: string, position: number, targetUid: number) => ({ roomId, position, targetUid }),
      data(RoomMicOperateResp),
    ),
  ),
  inviteUpMic: guarded(false, post('/api/room/mic/invite/up', toUser, success)),

  getRoomAudienceList: guarded([], inRoom([], get('/api/room/list/audience', ofRoom, listOf(RoomUserInfo)))),
  roomAudienceTop3ListApi: guarded(null, get('/api/room/audienceTop3', ofRoom, data(RoomUserTopInfo))),
  getRoomUserInfo: guarded(null, get('/api/room/user/get', toUser, data(RoomUserInfo))),

  getManagerList: guarded(null, get('/api/room/manager/get/info', ofRoom, data(list(RoomUserInfo)))),
  addManager: guarded(null, post('/api/room/manager/add', toUser, data(RoomMicOperateResp))),
  removeManager: guarded(null, post('/api/room/manager/cancel', toUser, data(RoomMicOperateResp))),
  getRoomBlackList: guarded(
    null,
    get('/api/room/manager/blacklist', ofRoom, data(list(RoomUserInfo))),
    'roomBlackList',
  ),
  /** Nothing when the request failed. */
  removeRoomBlack: guarded(null, post('/api/room/manager/removeBlacklist', toUser, success)),
  getSilenceList: guarded(null, get('/api/room/manager/silenceList', ofRoom, data(list(RoomUserInfo)))),
  /** Type 1 silences for the time of an option, 2 ends it. Nothing when the request failed. */
  roomSilence: guarded(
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
    ),
  ),
  getRoomSilenceOption: guarded([], get('/api/room/manager/silenceOption', none, listOf(RoomSreenSilcenRes))),
  /** Type 1 for now, 2 for good. */
  kickOutRoom: guarded(
    false,
    post(
      '/api/room/kick/out',
      (targetUid: number, roomId: string, type: number) => ({ roomId, targetUid, type }),
      success,
    ),
  ),

  ...gifts,
  ...activities,
})
