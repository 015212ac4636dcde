import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'

interface Props {
  icon: string | null | undefined
  name: string | null | undefined
  isSelected: boolean
  /** True for room backgrounds, vehicles and page animations, whose picture fills the card. */
  isScene: boolean
  onTap: () => void
  onPreview?: () => void
  /** Label in the upper corner, for example "Wearing". */
  mark?: ReactNode
  /** Shown below the name: a price, an amount or a time. */
  children: ReactNode
}

/** Card of an item in the store or the backpack. */
export const VomoItemWidget = ({ icon, name, isSelected, isScene, onTap, onPreview, mark, children }: Props) => (
  <div
    {...tap(onTap)}
    aria-current={isSelected}
    className="relative flex h-190 min-w-0 flex-col items-center gap-4 rounded-w-12 border border-transparent p-3 transition-transform active:scale-97 aria-[current=true]:border-[#f8e147]"
  >
    <div className="flex h-132 w-full items-center justify-center overflow-clip rounded-w-8 bg-[#402d16]">
      <VomoNetworkImage
        src={icon}
        error={null}
        {...(isScene ? { width: 108, height: 132 } : { size: 72, fit: 'contain' })}
      />
    </div>
    <VomoMarqueeTextWidget className="w-90 shrink-0 justify-center-safe font-semibold sp-12">
      {name}
    </VomoMarqueeTextWidget>
    <div className="flex max-w-full items-center gap-4 sp-12">{children}</div>
    {mark && <div className="absolute start-8 top-8 sp-10">{mark}</div>}
    {onPreview && (
      <VomoIconButton
        icon="assets/images/btn_play.webp"
        label={`${tr('preview')} ${name ?? ''}`}
        className="absolute! end-8 top-8 size-24"
        onClick={(event) => {
          event.stopPropagation()
          onPreview()
        }}
      />
    )}
  </div>
)
