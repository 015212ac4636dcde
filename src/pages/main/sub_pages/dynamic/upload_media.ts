import { ask } from '#/services/actions'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { tr } from '#/utils/translate'

const usual: Record<string, string> = { jpeg: 'jpg', quicktime: 'mov', 'x-matroska': 'mkv' }

/** A file from the camera has only a type, like "video/mp4;codecs=avc1". */
export function extensionOf(file: Blob): string {
  const name = 'name' in file ? `${file.name}` : ''
  if (VomoFileUtil.getFileType(name) !== 'unknown') return name.slice(name.lastIndexOf('.') + 1).toLowerCase()
  const type = /\/([\w-]+)/.exec(file.type)?.[1] ?? ''
  return usual[type] ?? type
}

/** Stores pictures or films while the user waits, and gives their addresses. None after a failure, which the user hears of. */
export async function uploadMedia(files: readonly Blob[], scene: string): Promise<readonly string[] | undefined> {
  const stored = files.map((file) => TrafficAwareOssUploader.upload(file, scene, extensionOf(file)))
  return (await ask(Promise.all(stored), tr('Image upload failed,please try again')))?.map(({ url }) => url)
}
