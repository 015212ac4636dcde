import { anyJson } from '#/model/record'
import { EnterRoomRequest, EnterRoomResp } from '#/model/room/room_info'
import { guarded, post, reply, required } from '#/services/api/endpoint'
import { Logger } from '#/utils/logger/logger'
import { ofRoom } from './parameters'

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

/** Coming and going. */
export const visits = {
  async enterRoom(roomId: string, options: EnterOptions): Promise<EnterRoomResp> {
    const entered = await enter(roomId, options)
    Logger.user('enter_room', `roomId=${roomId}, followUid=${options.followUid ?? 0}`)
    return entered
  },
  exitRoom: guarded(null, post('/api/room/outRoom', ofRoom, reply(anyJson), 'repeatable'), 'exitRoom'),
}
