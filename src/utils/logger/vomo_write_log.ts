import { CommonApi } from '../../services/api/common_api'
import { TrafficAwareOssUploader } from '../../services/traffic_stats/traffic_aware_oss_uploader'
import { showCenterToast } from '../../widgets/vomo_toast'
import { tr } from '../translate'
import { logFile } from './log_file'

export const VomoLogger = {
  /** Sends today's log to our support, and tells whether it has arrived. */
  async uploadLog({ isShowToast = false } = {}): Promise<boolean> {
    const hasArrived = await logFile.deliver(async (log) => {
      const credentials = await CommonApi.getUploadParam()
      if (!credentials) return false
      const { path } = credentials
      await TrafficAwareOssUploader.putBytesObject(credentials, new Blob([log]), `log_upload\n${path}`)
      return CommonApi.uploadLog(path)
    })
    if (hasArrived && isShowToast) showCenterToast(tr('Log upload succeeds'))
    return hasArrived
  },
}
