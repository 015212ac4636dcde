import type { UploadParam } from '#/model/common/upload_param'
import { objectStorage } from '#/platform/object_storage'
import { CommonApi } from '#/services/api/common_api'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { trafficStatsStore } from './traffic_stats_store'

export interface StoredObject {
  /** What the server knows it by. */
  readonly path: string
  readonly url: string
}

/** The only way into the object storage. Fails when something could not be stored. */
export const TrafficAwareOssUploader = {
  /** Stores a file of the user. The scene names its purpose in the traffic statistics. */
  async upload(file: Blob, scene: string, extension = ''): Promise<StoredObject> {
    const credentials = await CommonApi.getUploadParam()
    if (!credentials) throw new Error('No credentials for an upload')
    const path = credentials.path + (extension && `.${extension}`)
    await TrafficAwareOssUploader.putBytesObject(credentials, file, scene, path)
    return { path, url: `${credentials.domain}/${path}` }
  },

  putBytesObject(credentials: UploadParam, object: Blob, scene: string, path = credentials.path): Promise<void> {
    trafficStatsStore.recordUpload(object.size, credentials.endpoint, scene)
    return objectStorage.put(credentials, path, object, loginSignal())
  },
}
