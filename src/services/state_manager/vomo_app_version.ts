import type { VersionModel } from '../../model/common/client_init'
import { AsyncStateObject } from '../../state/state_object'
import { CommonApi } from '../api/common_api'
import { publicParamProvider } from './runtime_info'

/** Whether the server wants a newer version of the application. */
export class VomoAppVersion extends AsyncStateObject<VersionModel | null> {
  async build(): Promise<VersionModel | null> {
    return CommonApi.getVersion(await publicParamProvider().future)
  }
}
export const vomoAppVersionProvider = VomoAppVersion.provider('vomoAppVersionProvider')
