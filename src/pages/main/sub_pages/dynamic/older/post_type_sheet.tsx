import { useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { overlay } from '#/overlay/overlay'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'

/** Kinds of posts, in the order of their `label`: the first one has the label 1. */
const kinds: readonly [name: Text, picture: AssetImage, selected: AssetImage][] = [
  ['Food', 'assets/images/post/post_type_food_circular.png', 'assets/images/post/post_type_food_circular_select.png'],
  [
    'Travel',
    'assets/images/post/post_type_travel_circular.png',
    'assets/images/post/post_type_travel_circular_select.png',
  ],
  ['Show', 'assets/images/post/post_type_show_circular.png', 'assets/images/post/post_type_show_circular_select.png'],
  ['AI', 'assets/images/post/post_type_agc_circular.png', 'assets/images/post/post_type_agc_circular_select.png'],
  [
    'Think',
    'assets/images/post/post_type_think_circular.png',
    'assets/images/post/post_type_think_circular_select.png',
  ],
]

/**
 * Lets the user choose the kind of a new post, such as food or travel. Resolves to its number, from 1, or to undefined
 * if the user closes the sheet.
 */
export const PostTypeBottomSheet = {
  show: () => overlay.show<number>((close) => <ContentWidget onSelect={close} />, { alignment: 'bottom' }),
}

function ContentWidget({ onSelect }: { onSelect: (kind: number) => void }) {
  const [selected, select] = useState<number>()
  return (
    <div className="flex w-full flex-col items-center rounded-t-w-24 bg-black p-16 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))] text-white">
      <h2 className="pb-24 font-bold sp-18">{tr('Please select a posting')}</h2>
      <div role="radiogroup" className="grid w-full grid-cols-2 justify-items-center gap-12">
        {kinds.map(([name, picture, selectedPicture], i) => (
          <button
            key={name}
            role="radio"
            aria-checked={i + 1 === selected}
            className="flex h-48 w-full items-center gap-8 rounded-full border border-transparent bg-white/10 px-8 font-medium transition-[scale] sp-14 aria-checked:scale-102 aria-checked:border-gold"
            onClick={() => select(i + 1)}
          >
            <AssetGenImage src={i + 1 === selected ? selectedPicture : picture} className="size-36" />
            <span className="truncate">{tr(name)}</span>
          </button>
        ))}
      </div>
      <VomoGoldButton className="mt-24" disabled={!selected} onClick={() => onSelect(selected!)}>
        {tr('Next')}
      </VomoGoldButton>
    </div>
  )
}
