import { type RoomScreenMsg, SendRoomMsgRequest } from '#/model/room/room_chat'
import { RoomApi } from '#/services/api/room_api'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { drawToFit } from '#/utils/files/fit_picture'
import { Logger } from '#/utils/logger/logger'

/** States of a picture that the user sends to the room's chat. */
export const PictureStatus = { sending: 1, sent: 2, failed: 3 } as const

/** Sends a picture to the room's chat again after a failure. `message.msg` is the picture's local URL. */
export async function reSendImageMsg(roomId: string, message: RoomScreenMsg): Promise<void> {
  const show = (status: number) => roomMsgProvider(roomId).changeStatus(message.copyWith({ status }))
  show(PictureStatus.sending)
  try {
    const picture = await readPicture(message.msg)
    const { path } = await TrafficAwareOssUploader.upload(picture, 'room_chat_image_upload')
    const request = new SendRoomMsgRequest({ event: 'RoomScreenImageEvent', roomId, data: path })
    show((await RoomApi.sendRoomChatMsg(request)) ? PictureStatus.sent : PictureStatus.failed)
  } catch (error) {
    Logger.network('api_request_failed', 'room chat image upload error', error)
    show(PictureStatus.failed)
  }
}

const SMALLEST = { width: 720, height: 1080 }

/**
 * Loads a picture for sending. If the URL ends with .gif or .webp, the file stays unchanged, since it may be animated.
 * Other pictures are scaled down and become JPEGs.
 */
async function readPicture(address: string): Promise<Blob> {
  const file = await (await fetch(address)).blob()
  if (/\.(gif|webp)$/.test(address)) return file
  return drawToFit(file, SMALLEST, 'image/jpeg')
}
