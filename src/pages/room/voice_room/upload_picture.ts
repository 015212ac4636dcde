import { tr } from '#/utils/translate'
import { uploadPicture } from '#/widgets/pictures/picture_picker'
import { showCenterToast } from '#/widgets/vomo_toast'

const LARGEST = 10 * 1024 * 1024

/** Tells the user so. */
export function isTooLarge(picture: File): boolean {
  const isTooLarge = picture.size > LARGEST
  if (isTooLarge) showCenterToast(tr('The image size cannot exceed 10MB'))
  return isTooLarge
}

/** Stores a picture of a room under a name of its kind, or tells that it can't be done. */
export const uploadRoomPicture = (picture: File, scene: string) =>
  uploadPicture(picture, scene, /\.(\w+)$/.exec(picture.name)?.[1]?.toLowerCase())
