import type { VersionModel } from '#/model/common/client_init'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'

/** Whether the user should or must install a newer version of the application. */
export class VomoAppVersion extends AsyncStateObject<VersionModel | null> {
  build(): Promise<VersionModel | null> {
    return CommonApi.getVersion()
  }
}
export const vomoAppVersionProvider = VomoAppVersion.provider('vomoAppVersionProvider')
