import { splitMention } from '#/model/room/mention'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { isMe } from '#/services/state_manager/authentication_state'
import { LinkHandle } from '#/utils/links/link_handle'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { FoldedText } from '#/widgets/text/folded_text'
import { HtmlText } from '#/widgets/text/html_text'
import type { ChatItemProps } from './chat_items'
import { UserBubble } from './user_bubble'

/** Chat message: text that a user has written. */
export const VomoChatTextMsgItem = (props: ChatItemProps) => (
  <UserBubble {...props}>
    <FoldedText text={props.message.msg}>
      <UserText text={props.message.msg} />
    </FoldedText>
  </UserBubble>
)

/** Chat message: a user has entered. Other users see a button to welcome the newcomer. */
export function VomoChatTextEnterRoomMsgItem(props: ChatItemProps) {
  const { from, msg } = props.message
  return (
    <UserBubble {...props}>
      <div className="flex items-center">
        <p dir="auto" className="wrap-anywhere">
          {msg}
        </p>
        {from && !isMe(from.uid) && (
          <button
            aria-label={tr('Welcome')}
            className="-my-10 -me-10 shrink-0 px-10 py-8 transition-transform active:scale-90"
            onClick={() => roomMsgProvider(props.roomId).sendWelcomeMsg(from)}
          >
            <AssetGenImage src="assets/images/room_welcom_icon.webp" className="size-20" />
          </button>
        )}
      </div>
    </UserBubble>
  )
}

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
