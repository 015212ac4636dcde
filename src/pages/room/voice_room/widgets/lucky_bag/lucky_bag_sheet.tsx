import type { ReactNode } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

/** Shows a sheet in the style of the lucky bags. `height` is a class name for the height of the whole sheet. */
export const showLuckyBagSheet = (title: string, height: string, content: (close: Close<void>) => ReactNode) =>
  void overlay.show((close) => <Sheet title={title} height={height} close={close} content={content(close)} />, {
    alignment: 'bottom',
    tag: title,
    keepSingle: true,
  })

interface Props {
  title: string
  height: string
  close: Close<void>
  content: ReactNode
}

const Sheet = ({ title, height, close, content }: Props) => (
  <div
    className={`relative flex max-h-full w-full flex-col rounded-t-w-24 bg-linear-to-b from-[#a1341a] to-[#3a1208] to-60% pb-safe text-white ${height}`}
  >
    <h2 className="flex h-56 shrink-0 items-center justify-center gap-10 font-semibold text-gold-light sp-16">
      <Star /> {title} <Star />
    </h2>
    <VomoIconButton
      icon="assets/images/ic_outline_close.webp"
      label={tr('Close')}
      isTinted
      className="absolute end-16 top-16 size-24 text-white/80"
      onClick={() => close()}
    />
    {content}
  </div>
)

const Star = () => (
  <svg viewBox="-8 -8 16 16" aria-hidden className="size-12 fill-gold">
    <path d="M0-8Q1-1 8 0Q1 1 0 8Q-1 1-8 0Q-1-1 0-8" />
  </svg>
)
