import { overlay } from '#/overlay/overlay'
import { P2PChatPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { VomoConversationListWidget } from '#/widgets/chat/vomo_conversation_list_widget'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoSlidingUpWidget } from '#/widgets/dialogs/vomo_sliding_up_widget'

/** Shows the user's private conversations in a sheet, without leaving the room. */
export const VomoConversationListInRoom = {
  show(): void {
    P2PChatPageRoute.load().catch(() => {}) // preloads the page that opens when the user taps a conversation
    void overlay.show(
      (close) => (
        <VomoSlidingUpWidget
          className="flex h-[60cqh] flex-col overflow-clip rounded-t-w-24 bg-black/94 pb-safe text-white"
          onPanelClosed={close}
        >
          <VomoDialogIcon className="my-6 w-32 bg-white/10" />
          <h2 className="flex h-34 shrink-0 items-center justify-center font-semibold sp-14">{tr('Message')}</h2>
          <VomoConversationListWidget isInRoom />
        </VomoSlidingUpWidget>
      ),
      { tag: 'conversation_list_in_room', alignment: 'bottom', maskColor: 'transparent' },
    )
  },
}
