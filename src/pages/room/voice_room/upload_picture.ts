import { tr } from '#/utils/translate'
import { uploadPicture } from '#/widgets/pictures/picture_picker'
import { showCenterToast } from '#/widgets/vomo_toast'

const MAX_BYTES = 10 * 1024 * 1024

/** Checks whether a picture is larger than 10 MB. If so, a toast tells the user. */
export function isTooLarge(picture: File): boolean {
  const isTooLarge = picture.size > MAX_BYTES
  if (isTooLarge) showCenterToast(tr('The image size cannot exceed 10MB'))
  return isTooLarge
}

/**
 * Uploads a picture for a room. `scene` names its purpose in the traffic statistics. Returns undefined if the upload
 * fails, and tells the user.
 */
export const uploadRoomPicture = (picture: File, scene: string) =>
  uploadPicture(picture, scene, /\.(\w+)$/.exec(picture.name)?.[1]?.toLowerCase())
