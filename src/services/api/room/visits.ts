import { anyJson } from '#/model/record'
import { EnterRoomRequest, EnterRoomResp } from '#/model/room/room_info'
import { post, reply, required, withFallback } from '#/services/api/endpoint'
import { ofRoom } from './parameters'

interface EnterOptions {
  /** Room password, encrypted by `CryptUtil`. */
  password?: string | undefined
  /** Id of the user whom the signed-in user follows into the room. */
  followUid?: number | undefined
  appVersion: string
}

/** Endpoints for entering and leaving a room. */
export const visits = {
  enterRoom: post(
    '/api/room/inRoom',
    (roomId: string, { password = '', followUid = 0, appVersion = '' }: EnterOptions) =>
      new EnterRoomRequest({ roomId, roomPasswd: password, followUid, appVersion }),
    required(EnterRoomResp),
    'repeatable',
  ),
  exitRoom: withFallback(null, post('/api/room/outRoom', ofRoom, reply(anyJson), 'repeatable'), 'exitRoom'),
}
