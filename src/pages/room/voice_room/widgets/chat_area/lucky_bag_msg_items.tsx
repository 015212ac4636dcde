import type { ReactNode } from 'react'
import { anyJson, opt, record, text } from '#/model/record'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { openUser } from '#/utils/links/open_user'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { HtmlText } from '#/widgets/text/html_text'
import type { ChatItemProps } from './chat_items'
import { UserBubble } from './user_bubble'

class LuckyBagNews extends record('LuckyBagNews', { msgAr: opt(text), goldCount: anyJson }) {}

const textOf = ({ msg, data }: ChatItemProps['message']) =>
  (GlobalTextDecoration.isRightToLeft && LuckyBagNews.fromJson(data).msgAr) || msg

/** Chat message: a user has put a lucky bag into the room. */
export const VomoLuckyBagMsgSenderItem = (props: ChatItemProps) => (
  <LuckyBagBubble {...props}>
    <HtmlText html={textOf(props.message)} />
  </LuckyBagBubble>
)

/** Chat message: a user got coins from a lucky bag. */
export function LuckyBagMsgReceiveItem(props: ChatItemProps) {
  const { message } = props
  const sender = Number(message.targetUid)
  return (
    <LuckyBagBubble {...props}>
      <HtmlText html={textOf(message)} onLink={() => void (sender > 0 && openUser(sender))} />
      <p dir="ltr" className="flex w-fit items-center gap-2 font-semibold text-[#ffb41e] sp-14">
        <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-24" />x
        {`${LuckyBagNews.fromJson(message.data).goldCount ?? 0}`}
      </p>
    </LuckyBagBubble>
  )
}

const LuckyBagBubble = ({ children, ...props }: ChatItemProps & { children: ReactNode }) => (
  <UserBubble {...props} isAction>
    <div className="flex items-center gap-8">
      <div className="min-w-0 grow">{children}</div>
      <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-40 shrink-0" />
    </div>
  </UserBubble>
)
