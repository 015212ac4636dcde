import { overlay } from '#/overlay/overlay'
import { UserApi } from '#/services/api/user_api'
import { Notifier } from '#/state/notifier'
import { tellFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** The last change of the signed-in user's block list. */
export const blockNews = new Notifier<{ uid: number; isBlack: boolean } | null>(null)

/** Puts a user on the signed-in one's block list, or takes him off. Whether that was done. */
export async function updateBlack(uid: number, blackOrNot: boolean): Promise<boolean> {
  try {
    await overlay.loadingWhile(UserApi.updateBlack(uid, blackOrNot))
  } catch (error) {
    tellFailure(error)
    return false
  }
  blockNews.state = { uid, isBlack: blackOrNot }
  showCenterToast(blackOrNot ? tr('Blocked') : tr('canceled'))
  return true
}
