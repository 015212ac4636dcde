import type { UploadParam } from '#/model/common/upload_param'
import { objectStorage } from '#/platform/object_storage'
import { CommonApi } from '#/services/api/common_api'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { prepareForUpload } from '#/utils/files/fit_picture'
import { trafficStatsStore } from './traffic_stats_store'

export interface StoredObject {
  /** The path in the storage. Our server refers to the file by it. */
  readonly path: string
  readonly url: string
}

/**
 * Large photos with these scenes are scaled down until they just cover the given size in pixels. Photos with other
 * scenes, such as albums, keep their size.
 */
const photoSizes: Readonly<Record<string, { readonly width: number; readonly height: number }>> = {
  game_party_cover_upload: { width: 1080, height: 486 },
  login_avatar_upload: { width: 1080, height: 1080 },
  room_background_upload: { width: 1080, height: 1920 },
  p2p_chat_image_upload: { width: 1080, height: 1440 },
  report_attachment_upload: { width: 1080, height: 1440 },
  dynamic_map_upload: { width: 1080, height: 1440 },
  dynamic_publish_upload: { width: 1080, height: 1440 },
  old_home_dynamic_upload: { width: 1080, height: 1440 },
}

/**
 * Uploads files to the object storage. All uploads must use it, since it removes metadata from photos and videos, and
 * counts the traffic. Its methods reject if a file can't be stored.
 */
export const TrafficAwareOssUploader = {
  /**
   * Uploads a file. `scene` names its purpose: it decides on the size of photos, and is the label in the traffic
   * statistics.
   */
  async upload(file: Blob, scene: string, extension = ''): Promise<StoredObject> {
    const credentials = await CommonApi.getUploadParam()
    if (!credentials) throw new Error('No credentials for an upload')
    const path = credentials.path + (extension && `.${extension}`)
    await TrafficAwareOssUploader.putBytesObject(credentials, file, scene, path)
    return { path, url: `${credentials.domain}/${path}` }
  },

  /** Returns a file as it will be uploaded: without metadata, and scaled down for its scene. */
  prepared: (file: Blob, scene: string): Promise<File> => prepareForUpload(file, photoSizes[scene]),

  async putBytesObject(credentials: UploadParam, file: Blob, scene: string, path = credentials.path): Promise<void> {
    const signal = loginSignal()
    const object = await TrafficAwareOssUploader.prepared(file, scene)
    trafficStatsStore.recordUpload(object.size, credentials.endpoint, scene)
    await objectStorage.put(credentials, path, object, signal)
  },
}
