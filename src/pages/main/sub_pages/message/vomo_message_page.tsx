import { act } from '#/services/actions'
import { conversationUnreadCountProvider } from '#/services/im/conversation_list'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoConversationListWidget } from '#/widgets/chat/vomo_conversation_list_widget'
import { VomoImConnectWidget } from '#/widgets/chat/vomo_im_connect_widget'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoCustomServiceWidget } from './vomo_custom_service_widget'

/** The tab of the main page with the user's conversations. */
export function VomoMessagePage() {
  const device = deviceDataProvider()
  return (
    <div
      className="relative flex size-full flex-col bg-cover pt-safe"
      style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
    >
      <AssetGenImage src="assets/images/me_header_bg.webp" className="absolute inset-x-0 top-0 w-full" />
      <header className="relative flex h-56 shrink-0 items-center justify-between px-16">
        <h1 className="truncate font-bold sp-28">{tr('Message')}</h1>
        <VomoIconButton
          icon="assets/images/ic_outline_clear.webp"
          label={tr('Are you sure you want to mark all the messages as read?')}
          className="size-24"
          isTinted
          onClick={markAllRead}
        />
      </header>
      <div className="relative flex min-h-0 grow flex-col">
        <VomoImConnectWidget />
        <VomoConversationListWidget isInRoom={false} />
      </div>
      {!device.isContainWithMyUID() && !device.state?.isVersionAuditing && (
        <div className="absolute end-12 bottom-98 size-56">
          <VomoCustomServiceWidget />
        </div>
      )}
    </div>
  )
}

async function markAllRead() {
  const isSure = await VomoMessagePopUp.show('', 'row', {
    message: tr('Are you sure you want to mark all the messages as read?'),
    confirmTitle: tr('Confirm'),
    clickMaskDismiss: true,
  })
  if (isSure) await act('mark_all_read', [], conversationUnreadCountProvider().cleanUnread)
}
