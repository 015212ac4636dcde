import { DynamicApi } from '#/services/api/dynamic_api'
import { succeeds } from '#/utils/report_failure'
import { type Text, tr } from '#/utils/translate'
import { type ActionSheetItemModel, VomoActionSheetDialog } from '#/widgets/dialogs/vomo_action_sheet_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'
import { ACTIVITY } from './detail_page_route'

interface Options {
  moment: { readonly id: number; readonly uid: number; readonly label?: number | null }
  isMine: boolean
  /** The moment is gone, for everybody or only for this user. */
  onGone: () => void
  onReport: () => void
}

/** What one can do about a moment: the author deletes it, others keep away from it. */
export function showMomentActions({ moment: { id, uid, label }, isMine, onGone, onReport }: Options): void {
  const item = (title: Text, action: () => Promise<boolean>, thanks?: Text): ActionSheetItemModel => ({
    title: tr(title),
    async action(close) {
      const isDone = await succeeds(action())
      close()
      if (!isDone) return
      if (thanks) showCenterToast(tr(thanks))
      onGone()
    },
  })
  const report: ActionSheetItemModel = {
    title: tr('Reported'),
    action(close) {
      close()
      onReport()
    },
  }
  void VomoActionSheetDialog.show(
    isMine
      ? [item('Delete', () => DynamicApi.invitationDelete2(id))]
      : [
          item('Block', () => DynamicApi.userAddBlock(uid), 'Blocked successfully'),
          report,
          ...(label === ACTIVITY
            ? []
            : [
                item(
                  'Not interested',
                  () => DynamicApi.invitationUninterested2(uid),
                  'We will reduce the recommendation of posts of this type',
                ),
              ]),
        ],
  )
}
