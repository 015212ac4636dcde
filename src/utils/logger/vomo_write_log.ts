import { formatDate } from '#/extension/ex_date'
import { CommonApi } from '#/services/api/common_api'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { logFile } from './log_file'
import { Logger } from './logger'

export const VomoLogger = {
  /**
   * Uploads today's log for our support staff, and deletes it from the phone. Resolves with whether that has worked.
   * `isShowToast` only reports a success.
   */
  async uploadLog({ isShowToast = false }: { isShowToast?: boolean } = {}): Promise<boolean> {
    const hasArrived = await logFile.deliver(send).catch((error) => {
      Logger.error('upload_log_error', `upload log error: ${error}`, error)
      return false
    })
    if (hasArrived && isShowToast) showCenterToast(tr('Log upload succeeds'))
    return hasArrived
  },

  /** Uploads today's log, at most `mostADay` times a day for each `name`. Failed uploads don't count. */
  async uploadSome(mostADay: number, name: string, options?: { isShowToast?: boolean }): Promise<void> {
    const key = `${name}_${formatDate(new Date(), 'yyyy-MM-dd')}`
    const count = await SpUtil.getInt(key)
    if (count < mostADay && (await VomoLogger.uploadLog(options))) await SpUtil.setInt(key, count + 1)
  },
}

async function send(log: string): Promise<boolean> {
  const credentials = await CommonApi.getUploadParam()
  if (!credentials) return false
  const { path } = credentials
  await TrafficAwareOssUploader.putBytesObject(credentials, new Blob([log]), `log_upload\n${path}`)
  return CommonApi.uploadLog(path)
}
