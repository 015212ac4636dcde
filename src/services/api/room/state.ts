import { BaseServerResponse } from '#/model/common/server_response'
import { anyJson, bool, int, text } from '#/model/record'
import type { SendRoomMsgRequest } from '#/model/room/room_chat'
import { RoomInfo } from '#/model/room/room_info'
import {
  data,
  dataOr,
  get,
  noResult,
  post,
  reply,
  reportFailures,
  required,
  success,
  withFallback,
} from '#/services/api/endpoint'
import { ofRoom } from './parameters'

interface RoomSettings {
  roomId: string
  title?: string | undefined
  avatar?: string | undefined
  roomDesc?: string | undefined
  roomLock: boolean | null
  /** Room password, encrypted by `CryptUtil`. Empty for a room without a password. */
  roomPasswd: string | null
}

/** Endpoints for the settings, the connection and the chat of a room. */
export const state = {
  createRoom: post(
    '/api/room/openRoom',
    (avatar: string, language: string, roomDesc: string, title: string) => ({ avatar, title, roomDesc, language }),
    dataOr(text, ''),
  ),
  getRoomInfo: get('/api/room/get/info', ofRoom, data(RoomInfo)),
  updateRoomInfo: reportFailures(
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
      'repeatable',
    ),
  ),
  getRoomMode: post('/api/room/mode/get', ofRoom, dataOr(int, 0), 'repeatable'),
  checkInRoom: withFallback(null, get('/api/room/exist_in_room', ofRoom, data(bool))),
  roomReconnectReport: withFallback(false, post('/api/room/reconnect/report', ofRoom, success, 'repeatable')),
  roomMicHeartbeat: post(
    '/api/room/mic/heartbeat',
    (roomId: string, uid: number) => ({ roomId, uid }),
    data(anyJson),
    'repeatable',
  ),
  /**
   * Returns the token for subscribing to a channel of the long link, the connection for pushes from the server. Returns
   * an empty text if the request failed.
   */
  genGlobalToken: withFallback(
    '',
    get('/api/room/genGlobalToken', (channel: string) => ({ channel }), required(text), 'repeatedByCaller'),
  ),
  reportChannelState: withFallback(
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
  followRoom: reportFailures(null, post('/api/follow/room/saveFollow', ofRoom, reply(anyJson), 'repeatable')),
  getHotScore: get('/api/room/getHotScore', ofRoom, data(int)),
  sendRoomChatMsg: withFallback(
    false,
    post('/api/room/msg/push', (request: SendRoomMsgRequest) => request, success),
  ),
  sendWebCome: post(
    '/api/room/msg/pushWelcomeContent',
    (language: string, roomId: string) => ({ roomId, language }),
    noResult,
  ),
}
