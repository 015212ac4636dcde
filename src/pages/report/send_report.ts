import { CommonApi } from '#/services/api/common_api'
import type { Report } from '#/services/api/user/profiles'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { Logger } from '#/utils/logger/logger'
import { VomoLogger } from '#/utils/logger/vomo_write_log'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/**
 * Sends a report with its pictures, and uploads the log. Sends nothing if a picture can't be uploaded. Returns true if
 * the server has accepted the report.
 */
export async function sendReport(report: Omit<Report, 'photosList'>, pictures: readonly Blob[]): Promise<boolean> {
  const photosList = await store(pictures).catch((error) => {
    Logger.error('file_upload_failed', 'report_page upload image failed', error)
    showCenterToast(tr('Image upload failed,please try again'))
  })
  if (!photosList) return false
  void VomoLogger.uploadLog()
  const isTaken = await UserApi.report({ ...report, photosList }).catch((error) => {
    if (error instanceof HttpError && error.code) return false
    throw error
  })
  if (!isTaken) showCenterToast(tr('Report Failed'))
  return isTaken
}

async function store(pictures: readonly Blob[]): Promise<string[]> {
  const permits = pictures.length ? await CommonApi.getUploadParamList(pictures.length) : []
  const put = async (picture: Blob, i: number) => {
    const permit = permits[i]
    if (!permit) throw new Error('The server sent no upload permit for a picture')
    await TrafficAwareOssUploader.putBytesObject(permit, picture, 'report_attachment_upload')
    return permit.path
  }
  return Promise.all(pictures.map(put))
}
