import '#/services/http/api_client'
import { Centrifuge } from 'centrifuge/build/protobuf'
import { ConfigApi } from '#/services/api/config_api'
import { RoomApi } from '#/services/api/room_api'
import { TokenApi } from '#/services/api/token_api'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { roomChatPushesProvider } from '#/services/room_manager/chat_area/room_chat_pushes'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import {
  roomMicDataListProvider,
  voiceRoomOnMicUserListProvider,
} from '#/services/room_manager/mic_area/room_mic_data_list'
import { selfSettingRoomMicMuteStatusProvider } from '#/services/room_manager/rtc/self_setting_room_mute_status'

const ROOM = '502'

/** Milliseconds that each push has taken to arrive. */
let lags: number[] = []
let arrived = 0
let frames = 0
const arrive = (sentAt: string) => lags.push(performance.timeOrigin + performance.now() - Number(sentAt))

/** Subscribes to the room's pushes by the application's state objects. */
export async function hear(): Promise<void> {
  roomMsgProvider(ROOM).listen(([newest]) => {
    arrived++
    arrive(newest!.msg)
  })
  roomChatPushesProvider(ROOM).listen()
  roomMicDataListProvider(ROOM).listen()
  voiceRoomOnMicUserListProvider(ROOM).listen()
  selfSettingRoomMicMuteStatusProvider(ROOM).listen()
  await new Promise((done) => longLinkRoomIdHandlerProvider(ROOM).listen(done))
}

/** Subscribes to them by the plain client instead, until `stop` is called. */
export async function hearBare(): Promise<void> {
  const client = new Centrifuge(await ConfigApi.getLongLinkUrl(), { getToken: TokenApi.getLongLinkToken })
  const room = client.newSubscription(`room:${ROOM}`, { getToken: ({ channel }) => RoomApi.genGlobalToken(channel) })
  room.on('publication', ({ data }) => arrive(JSON.parse(new TextDecoder().decode(data)).payload.msg))
  room.subscribe()
  client.connect()
  await room.ready()
  stop = () => client.disconnect()
}
export let stop = () => {}

/** Returns the counts since the last call. */
export function count() {
  const counted = { lags, arrived, frames }
  lags = []
  arrived = frames = 0
  return counted
}
const onFrame = () => {
  frames++
  requestAnimationFrame(onFrame)
}
onFrame()
