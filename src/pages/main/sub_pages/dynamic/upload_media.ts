import { ask } from '#/services/actions'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { tr } from '#/utils/translate'

const extensionsOfTypes: Record<string, string> = { jpeg: 'jpg', quicktime: 'mov', 'x-matroska': 'mkv' }

/**
 * Returns the file extension for an upload, such as "mp4". A recording of the camera has no file name, so its extension
 * comes from its type, such as "video/mp4;codecs=avc1".
 */
export function extensionOf(file: Blob): string {
  const name = 'name' in file ? `${file.name}` : ''
  if (VomoFileUtil.getFileType(name) !== 'unknown') return name.slice(name.lastIndexOf('.') + 1).toLowerCase()
  const type = /\/([\w-]+)/.exec(file.type)?.[1] ?? ''
  const extension = extensionsOfTypes[type] ?? type
  const isConverted = file.type.startsWith('image/') && VomoFileUtil.getFileType(`.${extension}`) === 'unknown'
  return isConverted ? 'jpg' : extension // posts with an unknown extension would count as videos
}

/**
 * Uploads pictures or videos while a loading view is shown, and returns their addresses. Returns undefined if the user
 * cancels, or after a failure, which a toast explains.
 */
export async function uploadMedia(files: readonly Blob[], scene: string): Promise<readonly string[] | undefined> {
  const stored = files.map((file) => TrafficAwareOssUploader.upload(file, scene, extensionOf(file)))
  return (await ask(Promise.all(stored), tr('Image upload failed,please try again')))?.map(({ url }) => url)
}
