import { memo } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { Boundary } from '#/overlay/boundary'
import { clipboard } from '#/platform/clipboard'
import { router } from '#/router/app_router'
import { MeHomePageRoute, SingleImagePreviewPageRoute } from '#/router/routes'
import type { ImElement, ImMessage } from '#/services/im/im_sdk'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { FoldedText } from '#/widgets/text/folded_text'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'
import { VomoSpinner } from '#/widgets/vomo_spinner'
import { P2PChatCustomContent } from './cards/p2p_chat_custom_content'
import { ChatImageWidget } from './chat_image_widget'
import { p2PChatNewMsgListProvider } from './p2p_chat_new_msg_list'

interface Props {
  message: ImMessage
  /** The author of the message. Undefined until their data is loaded. */
  user: BaseUserInfo | undefined
  /** Whether a sent message shows if the other user has read it. Only for users with VIP level 2 or higher. */
  hasReadMark: boolean
}

/** A message of a private chat. It renders again only when one of its props changes. */
export const P2PChatElement = memo(function P2PChatElement({ message, user, hasReadMark }: Props) {
  const { isSelf, element, status } = message
  const readMark = isSelf && hasReadMark && status === 'sent' && <ReadMark isRead={message.isPeerRead} />
  const text = (text: string) => (
    <>
      {readMark}
      <Text text={text} user={user} isSelf={isSelf} />
    </>
  )
  return (
    <div className={`flex gap-8 py-8 ${isSelf ? 'flex-row-reverse ps-64' : 'pe-64'}`}>
      <VomoAvatarWidget
        avatar={user?.avatar || message.faceUrl}
        gender={user?.gender}
        size={40}
        {...(!isSelf && { alt: user?.nick ?? '', onTap: () => openHomepage(user?.uid ?? Number(message.userID)) })}
      />
      <div className={`flex min-w-0 grow items-center gap-4 ${isSelf ? 'justify-end' : ''}`}>
        {isSelf && <SendState message={message} />}
        <Boundary>
          {element.type === 'text' ? (
            text(element.text)
          ) : element.type === 'image' ? (
            <>
              {readMark}
              <Picture {...element} />
            </>
          ) : (
            <P2PChatCustomContent message={message} text={text} />
          )}
        </Boundary>
      </div>
    </div>
  )
})

function openHomepage(uid: number) {
  if (Number.isInteger(uid) && !deviceDataProvider().state?.isVersionAuditing)
    void router.push(MeHomePageRoute({ userUid: uid, isPopChat: true }))
}

const Text = ({ text, user, isSelf }: { text: string; user: BaseUserInfo | undefined; isSelf: boolean }) => (
  <VomoChatBubble
    picture={user?.bubble?.icon || user?.bubble?.animationUrl}
    plain={`p-12 ${isSelf ? 'bg-main-primary [&_button]:text-white' : 'bg-white/10'}`}
    className="max-w-185! sp-13"
  >
    <FoldedText text={text} height="max-h-400">
      <p
        dir="auto"
        className="whitespace-pre-wrap wrap-anywhere"
        // Copies the text after a long press.
        onContextMenu={(event) => {
          event.preventDefault()
          void clipboard.copy(text)
        }}
      >
        {text}
      </p>
    </FoldedText>
  </VomoChatBubble>
)

function Picture({ width, height, ...addresses }: Extract<ImElement, { type: 'image' }>) {
  const thumbnail = VomoImageUtils.ofMessage(addresses.thumbnail)
  const original = VomoImageUtils.ofMessage(addresses.original)
  const open = () =>
    router.push(SingleImagePreviewPageRoute(isLocal(original) ? { imagePath: original } : { imageUrl: original }))
  return (
    <button aria-label={tr('Picture')} disabled={!original} onClick={open}>
      <ChatImageWidget key={thumbnail} source={thumbnail} width={width} height={height} />
    </button>
  )
}
const isLocal = (address = '') => !address.startsWith('http')

const ReadMark = ({ isRead }: { isRead: boolean }) => (
  <AssetGenImage
    src={isRead ? 'assets/images/ic_outline_read.webp' : 'assets/images/ic_outline_check_vip.webp'}
    alt={isRead ? tr('Read') : ''}
    isTinted
    className="size-24 shrink-0 text-[#7d280f]"
  />
)

/** A spinner if sending takes longer than half a second, or a button to send a failed message again. */
function SendState({ message }: { message: ImMessage }) {
  if (message.status === 'sending')
    return <VomoSpinner className="size-24 shrink-0 transition-opacity delay-500 starting:opacity-0" />
  if (message.status === 'failed')
    return (
      <VomoIconButton
        icon="assets/images/btn_chat_resend.png"
        label={tr('Resend')}
        className="size-24"
        onClick={() => p2PChatNewMsgListProvider(message.userID).resend(message)}
      />
    )
}
