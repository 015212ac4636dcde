import { overlay } from '#/overlay/overlay'
import { camera } from '#/platform/media/camera'
import { fileChooser } from '#/platform/media/file_chooser'
import { type StoredObject, TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { VomoActionPopup } from '#/widgets/dialogs/vomo_action_popup'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Has the user take a picture. */
export async function showCameraPicker(): Promise<File | undefined> {
  try {
    if (await VomoPermissionManager.camera()) return await camera.takePicture()
  } catch {}
  showCenterToast(tr('no permission'))
}

/** Has the user choose pictures from the gallery, or films too. */
export async function showAssetPicker(limit = 1, hasFilms = false): Promise<readonly File[]> {
  const accept = hasFilms ? 'image/*,video/*' : 'image/*'
  const chosen = (await fileChooser.choose({ accept, multiple: limit > 1 })).slice(0, limit)
  const known = await Promise.all(chosen.map(canShow))
  if (known.includes(false)) showCenterToast(tr('This kind of picture is not supported'))
  return chosen.filter((_, i) => known[i])
}

/** Whether others can see a file. Some phones take photos that only they can show, and an SVG may call itself a PNG. */
async function canShow(file: File): Promise<boolean> {
  if (file.type.startsWith('video/')) return true
  if (/^image\/(jpeg|png|gif|webp)$/.test(file.type)) return !/^\W*</.test(await file.slice(0, 99).text())
  return createImageBitmap(file).then(
    (bitmap) => (bitmap.close(), true),
    () => false,
  )
}

/** Has the user choose between both. Gives null when the camera was closed without a picture. A file may have so many bytes. */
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

/** Stores a picture, and tells the user when that fails. The scene names its purpose in the traffic statistics. */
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
