import { overlay } from '#/overlay/overlay'
import { camera } from '#/platform/media/camera'
import { fileChooser } from '#/platform/media/file_chooser'
import { type StoredObject, TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { withPicture } from '#/utils/files/decode_picture'
import { readPicture } from '#/utils/files/picture_parts'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { VomoActionPopup } from '#/widgets/dialogs/vomo_action_popup'
import { showCenterToast } from '#/widgets/vomo_toast'

/**
 * Lets the user take a picture with the camera. Resolves with undefined if they cancel. If the camera can't be used, a
 * toast says so, and this also resolves with undefined.
 */
export async function showCameraPicker(): Promise<File | undefined> {
  try {
    if (await VomoPermissionManager.camera()) return await camera.takePicture()
  } catch {}
  showCenterToast(tr('no permission'))
}

/**
 * Lets the user choose up to `limit` pictures from the gallery, and also videos if `allowsVideos` is true. Pictures
 * that browsers can't show are left out, and a toast says so.
 */
export async function showAssetPicker(limit = 1, allowsVideos = false): Promise<readonly File[]> {
  const accept = allowsVideos ? 'image/*,video/*' : 'image/*'
  const chosen = (await fileChooser.choose({ accept, multiple: limit > 1 })).slice(0, limit)
  const isUsable = await Promise.all(chosen.map(canRead))
  if (isUsable.includes(false)) showCenterToast(tr('This kind of picture is not supported'))
  return chosen.filter((_, i) => isUsable[i])
}

/** Pixels of the largest photos that phones take. Decoding a picture with more would freeze the browser for seconds. */
const LARGEST_PHOTO = 16_384 * 12_288

/**
 * Returns whether the browser can read a picture. Some phones take photos in formats of their own, and any file may
 * claim to be a PNG, such as an SVG. A picture is only decoded if its size isn't found near the start of the file.
 * Videos aren't checked.
 */
async function canRead(file: File): Promise<boolean> {
  if (file.type.startsWith('video/')) return true
  const picture = readPicture(new Uint8Array(await file.slice(0, 2 ** 20).arrayBuffer()))
  if (picture && picture.width < Infinity) return picture.width * picture.height <= LARGEST_PHOTO
  return withPicture(file, () => true).catch(() => false)
}

/**
 * Lets the user take a picture or choose one from the gallery. Resolves with null if they open the camera but take
 * none, and with undefined if they choose none, or one from the gallery that is larger than `mostBytes`.
 */
export async function pickPicture(mostBytes = Infinity): Promise<File | null | undefined> {
  const way = await overlay.show<number>(
    (close) => <VomoActionPopup items={[tr('Camera'), tr('Album')]} onTap={close} />,
    { alignment: 'bottom', clickMaskDismiss: false, backDismiss: false },
  )
  if (way === 0) return (await showCameraPicker()) ?? null
  if (way !== 1) return
  const [picture] = await showAssetPicker()
  if (!picture || picture.size <= mostBytes) return picture
  showCenterToast(tr('The image size exceeds the limit'))
}

/**
 * Uploads a picture behind a loading view. Resolves with undefined if that fails, after a toast, or if the user stops
 * waiting. `scene` names the purpose of the picture in the traffic statistics.
 */
export async function uploadPicture(
  picture: Blob,
  scene: string,
  extension?: string,
): Promise<StoredObject | undefined> {
  try {
    return await overlay.loadingWhile(TrafficAwareOssUploader.upload(picture, scene, extension))
  } catch (error) {
    reportFailure('file_upload_failed', scene, error, tr('Image upload failed,please try again'))
  }
}
