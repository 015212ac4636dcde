import type { ReactNode } from 'react'
import type { DressUpType } from '#/model/me/dress_up_type'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { showPropPreview } from './show_prop_preview'
import { isScene, type Wearable, WornPreview } from './worn_preview'

interface Props {
  type: DressUpType
  /** The chosen item. Undefined until the list has loaded, or if it is empty. */
  prop: (Wearable & { readonly id: number; readonly name: string | null }) | undefined
  /** Shown below the name, for example a price. */
  children?: ReactNode
}

/**
 * Large preview of the chosen item, as it looks for the signed-in user. Backgrounds, vehicles and page animations only
 * have a small picture, with a button that opens the full preview.
 */
export const PropShowcase = ({ type, prop, children }: Props) => (
  <Showcase name={prop?.name} note={children}>
    {prop &&
      (isScene(type) ? (
        <div className="relative">
          <VomoNetworkImage src={prop.icon} width={90} height={130} error={null} className="rounded-w-8" />
          <VomoIconButton
            icon="assets/images/ic_outline_scale.webp"
            label={tr('preview')}
            className="absolute! end-8 top-8 size-28 rounded-full bg-black/30 p-4"
            onClick={() => showPropPreview(type, prop)}
          />
        </div>
      ) : (
        <WornPreview key={prop.id} type={type} prop={prop} />
      ))}
  </Showcase>
)

interface ShowcaseProps {
  name: string | null | undefined
  note: ReactNode
  children: ReactNode
}

/** Frame for a preview, with a name and a note below. Its height doesn't depend on the content. */
export const Showcase = ({ name, note, children }: ShowcaseProps) => (
  <div className="relative flex h-200 shrink-0 flex-col items-center justify-end gap-8 pb-16">
    <div className="flex h-130 w-300 items-center justify-center">{children}</div>
    <div className="flex h-40 max-w-full flex-col items-center gap-2 px-24">
      <p dir="auto" className="max-w-full truncate font-semibold sp-16">
        {name}
      </p>
      <p className="flex items-center gap-4 text-white/60 sp-12">{note}</p>
    </div>
  </div>
)
