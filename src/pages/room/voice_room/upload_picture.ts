import { overlay } from '../../../overlay/overlay'
import { type StoredObject, TrafficAwareOssUploader } from '../../../services/traffic_stats/traffic_aware_oss_uploader'
import { Logger } from '../../../utils/logger/logger'
import { tr } from '../../../utils/translate'
import { showCenterToast } from '../../../widgets/vomo_toast'

const LARGEST = 10 * 1024 * 1024

/** Tells the user so. */
export function isTooLarge(picture: File): boolean {
  const isTooLarge = picture.size > LARGEST
  if (isTooLarge) showCenterToast(tr('The image size cannot exceed 10MB'))
  return isTooLarge
}

/** Brings a picture of a room into the storage, or tells that it can't be done. */
export async function uploadPicture(picture: File, scene: string): Promise<StoredObject | undefined> {
  const extension = /\.(\w+)$/.exec(picture.name)?.[1]?.toLowerCase()
  try {
    return await overlay.loadingWhile(TrafficAwareOssUploader.upload(picture, scene, extension))
  } catch (error) {
    Logger.network('api_request_failed', `${scene} error`, error)
    showCenterToast(tr('Image upload failed,please try again'))
  }
}
