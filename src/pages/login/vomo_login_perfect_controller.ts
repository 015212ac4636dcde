/*
 * Completes a new account in stages: it checks the invite code, uploads the picture, writes the
 * profile and then goes to the main page. Each stage can stop the process, and the later ones
 * don't run then. The write copes with repeated attempts by asking the server whether the account
 * is already complete, and modifies the profile in that case.
 */
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { MainPageRoute } from '#/router/routes'
import { act, ask, confirmOutcome } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { account, type NewProfile } from '#/services/api/user/account'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Saves the profile of a new account and opens the main page. If something fails, the form stays open. */
export async function completeInfo(profile: Omit<NewProfile, 'avatar' | 'uid'>, picture: File | null): Promise<void> {
  if (await checkInviteCode(profile.inviteCode))
    await act('complete_info', [profile, picture], store, {
      next: () => router.go(MainPageRoute({ isNewUser: true })),
    })
}

/**
 * Returns whether to continue with this invite code. If it doesn't exist, the user decides. False if the check fails.
 */
async function checkInviteCode(inviteCode: string): Promise<boolean> {
  if (!inviteCode) return true
  const exists = await ask(CommonApi.getInviteCodeCheck(inviteCode))
  // Only an exact `false` means that the code doesn't exist and opens the dialog. `true`
  // continues, and `undefined` from a failed request becomes false, so a network error is never
  // presented as a wrong code.
  if (exists !== false) return !!exists
  return VomoGeneralDialog.ask({ headline: tr("This invite code doesn't exist, confirm to continue registration?") })
}

async function store(profile: Omit<NewProfile, 'avatar' | 'uid'>, picture: File | null): Promise<boolean> {
  // An empty string means that no picture was chosen, and `undefined` that the upload failed. The
  // upload comes before any write, so its failure leaves the account as it was.
  const avatar = picture ? await upload(picture) : ''
  if (avatar === undefined) return false
  const { nick, gender, birth } = profile
  const uid = authenticationUIDProvider().value ?? 0
  const me = myUserInfoProvider()
  const isComplete = async () => (await account.getMyUserInfo()).userBaseInfo.userStatus === VomoLoginStatus.normal
  const complete = async () => !!(await me.completeUser({ ...profile, avatar, uid })) || !picture
  // Omits the country and the invite code. The avatar is sent only if it isn't empty, so that an
  // attempt without a picture doesn't overwrite a stored one with an empty path.
  const modify = () => me.modifyUser({ nick, gender, birth, ...(avatar && { avatar }) })
  // An earlier attempt may have completed the account although the response got lost.
  const isStored = (await isComplete())
    ? await modify()
    : await confirmOutcome(complete(), async () => (await isComplete()) && modify())
  if (!isStored) return false
  // Removed only after success, because the form fills in the invite code from this key and a
  // later attempt may still need it.
  void SpUtil.removeKey('invitation_code')
  return true
}

/**
 * Returns `undefined` on failure, after logging the error and telling the user, so `store` only
 * has to stop. The `await` inside the `try` is needed for a rejected upload to reach the `catch`.
 */
async function upload(picture: File): Promise<string | undefined> {
  try {
    return (await TrafficAwareOssUploader.upload(picture, 'login_avatar_upload')).path
  } catch (error) {
    Logger.user('complete_info_failed', 'completeInfo upload avatar error', error)
    showCenterToast(tr('Image upload failed,please try again'))
  }
}
