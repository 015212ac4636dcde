import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { MainPageRoute } from '#/router/routes'
import { CommonApi } from '#/services/api/common_api'
import type { NewProfile } from '#/services/api/user/account'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { Logger } from '#/utils/logger/logger'
import { reportFailure } from '#/utils/report_failure'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'

const FAILED = 'complete_info_failed'

/** Stores the profile of a new account and opens the main page. The page stays when something fails. */
export async function completeInfo(profile: Omit<NewProfile, 'avatar' | 'uid'>, picture: File | null): Promise<void> {
  try {
    if (!(await mayGoOn(profile.inviteCode))) return
    await overlay.loadingWhile(store(profile, picture))
  } catch (error) {
    reportFailure(FAILED, 'completeInfo error', error)
  }
}

/** A code that nobody has given out is up to the user. */
async function mayGoOn(inviteCode: string): Promise<boolean> {
  if (!inviteCode) return true
  return (
    (await overlay.loadingWhile(CommonApi.getInviteCodeCheck(inviteCode))) ||
    VomoGeneralDialog.ask({ headline: tr("This invite code doesn't exist, confirm to continue registration?") })
  )
}

async function store(profile: Omit<NewProfile, 'avatar' | 'uid'>, picture: File | null): Promise<void> {
  const avatar = picture ? await upload(picture) : ''
  if (avatar === undefined) return
  const uid = authenticationUIDProvider().value ?? 0
  const user = await myUserInfoProvider().completeUser({ ...profile, avatar, uid })
  if (picture && !user) return
  router.go(MainPageRoute({ isNewUser: true }))
  void SpUtil.removeKey('invitation_code')
}

async function upload(picture: File): Promise<string | undefined> {
  try {
    return (await TrafficAwareOssUploader.upload(picture, 'login_avatar_upload')).path
  } catch (error) {
    Logger.user(FAILED, 'completeInfo upload avatar error', error)
    showCenterToast(tr('Image upload failed,please try again'))
  }
}
