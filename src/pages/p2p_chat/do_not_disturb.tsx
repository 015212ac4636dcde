import { UserRelationStatusEnum } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { vipSetProvider } from '#/pages/main/sub_pages/me/vip_set'
import type { AsyncStateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { VomoDefaultTitle, VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'

const LEVEL = 5

/**
 * Whether the signed-in user may write to another one, who may have chosen to hear from friends only. Says so if not.
 * Invitations ask with `friendsAlways: false`: he wants none of them, whoever sends them.
 */
export async function mayWriteTo(uid: number, { friendsAlways = true } = {}): Promise<boolean> {
  const user = (await loaded(pageHomeViewModelProvider(uid)))?.userBaseInfo
  if (!user) return false
  const isFree = friendsAlways && user.followRelation === UserRelationStatusEnum.FOLLOW_MUTUAL
  if (isFree || (user.userLevel?.vipLevel ?? 0) < LEVEL) return true
  const settings = await loaded(vipSetProvider(uid))
  if (settings?.noDisturb.open)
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
  return settings?.noDisturb.open === false
}

/** The value, loaded once more after a failure. */
async function loaded<T>(object: AsyncStateObject<T>): Promise<T | undefined> {
  if (object.value == null && !object.state.isLoading) object.invalidate()
  return object.value ?? (await overlay.loadingWhile(object.future).catch(() => undefined))
}
