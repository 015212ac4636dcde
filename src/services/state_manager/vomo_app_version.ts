import type { VersionModel } from '#/model/common/client_init'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'

/** Whether there is a newer version of the application, and whether the user must install it. */
export class VomoAppVersion extends AsyncStateObject<VersionModel | null> {
  build(): Promise<VersionModel | null> {
    return CommonApi.getVersion()
  }
}
export const vomoAppVersionProvider = VomoAppVersion.provider('vomoAppVersionProvider')
