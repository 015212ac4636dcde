import { act } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { type Text, tr } from '#/utils/translate'
import { type ActionSheetItemModel, VomoActionSheetDialog } from '#/widgets/dialogs/vomo_action_sheet_dialog'
import { ACTIVITY } from './detail_page_route'
import { lastMomentChange } from './moments'

interface Options {
  moment: { readonly id: number; readonly uid: number; readonly label?: number | null }
  isMine: boolean
  /** Called when the user has deleted the post, or has hidden all posts of its author. */
  onGone: () => void
  onReport: () => void
}

/**
 * Opens the menu of a post. Its author can delete it. Other users can report it, block the author or, unless it is an
 * activity, choose "Not interested". The last two hide all posts of the author.
 */
export function showMomentActions({ moment: { id, uid, label }, isMine, onGone, onReport }: Options): void {
  const item = (
    title: Text,
    action: () => Promise<boolean>,
    isGone: (moment: { id: number; uid: number }) => boolean,
    thanks?: Text,
  ): ActionSheetItemModel => ({
    title: tr(title),
    async action(close) {
      const isDone = await act(`${title} ${id}`, [], action, { done: thanks && tr(thanks) })
      close()
      if (!isDone) return
      lastMomentChange.state = (moment) => (isGone(moment) ? null : moment)
      onGone()
    },
  })
  const isOfAuthor = (moment: { uid: number }) => moment.uid === uid
  const report: ActionSheetItemModel = {
    title: tr('Reported'),
    action(close) {
      close()
      onReport()
    },
  }
  void VomoActionSheetDialog.show(
    isMine
      ? [
          item(
            'Delete',
            () => DynamicApi.invitationDelete2(id),
            (moment) => moment.id === id,
          ),
        ]
      : [
          item('Block', () => DynamicApi.userAddBlock(uid), isOfAuthor, 'Blocked successfully'),
          report,
          ...(label === ACTIVITY
            ? []
            : [
                item(
                  'Not interested',
                  () => DynamicApi.invitationUninterested2(uid),
                  isOfAuthor,
                  'We will reduce the recommendation of posts of this type',
                ),
              ]),
        ],
  )
}
