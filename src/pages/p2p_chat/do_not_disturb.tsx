import { UserRelationStatusEnum } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { vipSetProvider } from '#/pages/main/sub_pages/me/vip_set'
import { ask } from '#/services/actions'
import { im } from '#/services/im/im'
import type { AsyncStateObject } from '#/state/state_object'
import { showFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { VomoDefaultTitle, VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'

const LEVEL = 5

/**
 * Returns true if the signed-in user may write to another user, otherwise shows why not. Users with VIP level 5 or
 * higher can block messages from everybody but their friends. With `friendsAlways: false`, as for invitations, friends
 * are blocked, too. If the sign-in to private messages is still running, this waits for it, and the user may cancel.
 */
export async function mayWriteTo(uid: number, { friendsAlways = true } = {}): Promise<boolean> {
  try {
    // Cached data can allow it, but not forbid it: the relation or the setting may have changed since.
    if ((await allowsMessages(uid, friendsAlways, cached)) || (await allowsMessages(uid, friendsAlways, latest))) {
      const login = im.signedIn()
      return !login || !!(await ask(login))
    }
  } catch (error) {
    showFailure(error)
    return false
  }
  void VomoGeneralDialog.show({
    title: (
      <VomoDefaultTitle className="pb-20">
        {tr('Operation failed. The VIP user has enabled the "Do Not Disturb" mode.')}
      </VomoDefaultTitle>
    ),
    cancel: '',
    confirm: tr('OK'),
    buttonAxis: 'vertical',
    onConfirm: (close) => close(),
  })
  return false
}

type Read = <T>(object: AsyncStateObject<T | null>) => Promise<T>

async function allowsMessages(uid: number, friendsAlways: boolean, read: Read): Promise<boolean> {
  const user = (await read(pageHomeViewModelProvider(uid))).userBaseInfo
  const isFree = friendsAlways && user?.followRelation === UserRelationStatusEnum.FOLLOW_MUTUAL
  return isFree || (user?.userLevel?.vipLevel ?? 0) < LEVEL || !(await read(vipSetProvider(uid))).noDisturb.open
}

const latest: Read = async (object) => {
  object.invalidate()
  return (await overlay.loadingWhile(object.future)) ?? Promise.reject(new Error('The server returned no data'))
}
const cached: Read = async (object) =>
  object.value ?? (object.state.isLoading ? await overlay.loadingWhile(object.future) : null) ?? latest(object)
