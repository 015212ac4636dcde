import type { ReactNode } from 'react'
import type { Goods } from '#/model/im/system_msg'
import { Boundary } from '#/overlay/boundary'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { LinkHandle } from '#/utils/links/link_handle'
import { directionOf, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { HtmlText } from '#/widgets/text/html_text'

interface Props {
  timeText: string
  onTap?: (() => void) | undefined
  /** True if only the card reacts to taps. Otherwise the time above the card does, too. */
  isCardOnly?: boolean
  children: ReactNode
}

/**
 * Shows a message from a system account: the time, and below it a card with the content. If the content throws an
 * error, the card stays empty.
 */
export function SystemMessageCard({ timeText, onTap, isCardOnly, children }: Props) {
  const button = onTap && tap(onTap)
  return (
    <div {...(!isCardOnly && button)} className="px-16 pb-8">
      <p dir="ltr" className="py-10 text-center text-white/50 sp-11">
        {timeText}
      </p>
      <div {...(isCardOnly && button)} className="flex min-h-40 flex-col gap-12 rounded-w-12 bg-white/10 p-16">
        <Boundary>{children}</Boundary>
      </div>
    </div>
  )
}

export const MessageTitle = ({ children, className = '' }: { children: string; className?: string }) => (
  <h2 dir={directionOf(children)} className={`wrap-anywhere font-semibold text-white sp-16 ${className}`}>
    {children}
  </h2>
)

/** Row with a label and a value. */
export const MessageLine = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex justify-between gap-24 text-white sp-13">
    <span className="max-w-3/5 shrink-0 text-white/50">{label}</span>
    <span className="wrap-anywhere min-w-0 text-end">{children}</span>
  </div>
)

const arrows = {
  white: 'assets/images/icon_morearrow.webp',
  grey: 'assets/images/ic_outline_morearrow_lightgray.webp',
} as const

interface FooterProps {
  children: string
  arrow?: keyof typeof arrows
  /** Called when this row is tapped. Without it, a tap on the row counts as a tap on the card. */
  onTap?: () => void
}

/** Last row of a card. Its text says what a tap opens, and an arrow follows. */
export function MessageFooter({ children, arrow = 'white', onTap }: FooterProps) {
  const Row = onTap ? 'button' : 'div'
  return (
    <Row
      className="-mb-16 flex items-center justify-between gap-16 border-white/10 border-t pt-12 pb-16 text-start text-white/70 sp-13"
      onClick={onTap}
    >
      <span dir="auto" className="wrap-anywhere min-w-0">
        {children}
      </span>
      <AssetGenImage src={arrows[arrow]} className="-me-4 size-16 shrink-0" matchTextDirection />
    </Row>
  )
}

export const GoodsGrid = ({ goods }: { goods: readonly Goods[] }) => (
  <ul className="grid grid-cols-3 gap-x-8 gap-y-16">
    {goods.map(({ goodsImg, arName, enName, arShowNumStr, enShowNumStr }, i) => (
      <li key={i} className="flex min-w-0 flex-col items-center gap-4 text-center">
        <VomoCustomLoaderNetworkImage src={goodsImg} size={64} className="rounded-w-8" />
        <span className="w-full truncate text-white sp-13">{GlobalTextDecoration.toggle(arName, enName)}</span>
        <span className="wrap-anywhere w-full text-white/50 sp-11">
          {GlobalTextDecoration.toggle(arShowNumStr, enShowNumStr)}
        </span>
      </li>
    ))}
  </ul>
)

interface GrantProps {
  picture: string | null | undefined
  days?: number | null | undefined
  name?: string
  text?: string
  html?: string
  isRenewable?: boolean
}

/**
 * Picture and texts of an item, like a VIP level, that the user has received or can renew. `days` is how long it lasts.
 */
export const GrantedThing = ({ picture, days, name, text, html, isRenewable }: GrantProps) => (
  <>
    <div className="relative self-center">
      <VomoCustomLoaderNetworkImage src={picture} size={100} fit="contain" className="rounded-w-8" />
      {days != null && (
        <span className="absolute start-69 top-0 whitespace-nowrap rounded-w-10 bg-golden px-8 py-2 font-medium text-on-gold sp-11">
          {tr('x{} days', days)}
        </span>
      )}
    </div>
    {name && <p className="wrap-anywhere text-center font-semibold text-white sp-14">{name}</p>}
    {text && (
      <p dir={directionOf(text)} className="wrap-anywhere text-center text-white/60 sp-13">
        {text}
      </p>
    )}
    {html && <HtmlText html={html} onLink={LinkHandle.openUrl} className="text-center text-white/60 sp-13" />}
    {isRenewable && <MessageFooter arrow="grey">{tr('Renew')}</MessageFooter>}
  </>
)
