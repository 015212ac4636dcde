import type { ReactNode } from 'react'
import { splitMention } from '#/model/room/mention'
import type { RoomScreenMsg } from '#/model/room/room_chat'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { isMe } from '#/services/state_manager/authentication_state'
import { LinkHandle } from '#/utils/links/link_handle'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { HtmlText } from '#/widgets/text/html_text'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'
import type { ChatItemProps } from './chat_items'
import { FoldedText } from './folded_text'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

/** What a user says. */
export const VomoChatTextMsgItem = ({ roomId, message }: ChatItemProps) => (
  <UserBubble roomId={roomId} from={message.from}>
    <FoldedText text={message.msg}>
      <UserText text={message.msg} />
    </FoldedText>
  </UserBubble>
)

/** A user has come in. The others may welcome him. */
export function VomoChatTextEnterRoomMsgItem({ roomId, message: { from, msg } }: ChatItemProps) {
  const isMine = isMe(from?.uid)
  return (
    <UserBubble roomId={roomId} from={from}>
      <div className="flex items-center">
        <p dir="auto" className="wrap-anywhere">
          {msg}
        </p>
        {from && !isMine && (
          <button
            aria-label={tr('Welcome')}
            className="-my-10 -me-10 shrink-0 px-10 py-8 transition-transform active:scale-90"
            onClick={() => roomMsgProvider(roomId).sendWelcomeMsg(from)}
          >
            <AssetGenImage src="assets/images/room_welcom_icon.webp" className="size-20" />
          </button>
        )}
      </div>
    </UserBubble>
  )
}

interface BubbleProps {
  roomId: string
  from: RoomScreenMsg['from']
  children: ReactNode
}

const UserBubble = ({ roomId, from, children }: BubbleProps) =>
  from && (
    <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
      <VomoChatBubble
        picture={from.bubble?.icon || from.bubble?.animationUrl}
        className={`sp-12 ${from.userLevel?.vipLevel ? 'text-[#ffea82]' : 'text-white/90'}`}
      >
        {children}
      </VomoChatBubble>
    </VomoRoomChatUserInfoWidget>
  )

function UserText({ text }: { text: string }) {
  if (/^<p>.*<\/p>$/.test(text)) return <HtmlText html={text} onLink={LinkHandle.openUrl} />
  const mention = splitMention(text)
  return (
    <p dir="auto" className="whitespace-pre-line wrap-anywhere">
      {mention ? (
        <>
          {mention.before}{' '}
          <button className="text-main-primary in-data-worn:text-gold" onClick={() => openUser(mention.uid)}>
            <bdi>@{mention.nick}</bdi>
          </button>{' '}
          {mention.after}
        </>
      ) : (
        text
      )}
    </p>
  )
}
