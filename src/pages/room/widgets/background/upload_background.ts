import { isTooLarge, uploadRoomPicture } from '#/pages/room/voice_room/upload_picture'
import { act } from '#/services/actions'
import { pickPicture } from '#/widgets/pictures/picture_picker'
import { addVipBackground } from './room_background'

/** Lets the owner choose and upload a background picture for the room. */
export async function uploadBackground(roomId: string): Promise<void> {
  const picture = await pickPicture()
  const stored = picture && !isTooLarge(picture) && (await uploadRoomPicture(picture, 'room_background_upload'))
  if (stored) await act('background', [roomId, stored.path], addVipBackground)
}
