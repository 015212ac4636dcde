import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { VomoSlidingUpWidget } from './vomo_sliding_up_widget'

interface Props {
  items: readonly string[]
  /** Called with the index of the chosen item, or with -1 if the user taps "Cancel" or pulls the sheet down. */
  onTap: (index: number) => void
  /** Shown above the items. */
  head: ReactNode
  look: { sheet: string; items: string; row: string; band: string; cancel: string }
}

/** Greatest number of items that fit on every screen. A longer list scrolls. */
const MOST = 8

/** Sheet with a list of choices and a "Cancel" button. It doesn't close by itself: `onTap` has to do that. */
export const ChoiceSheet = ({ items, onTap, head, look }: Props) => (
  <VomoSlidingUpWidget
    className={`flex max-h-full flex-col pb-safe sp-16 ${look.sheet}`}
    onPanelClosed={() => onTap(-1)}
  >
    {head}
    <div className={`${items.length > MOST ? 'overflow-y-auto' : ''} ${look.items}`}>
      {items.map((item, i) => (
        <button key={i} className={`block w-full truncate px-16 ${look.row}`} onClick={() => onTap(i)}>
          {item}
        </button>
      ))}
    </div>
    <i className={`h-8 shrink-0 ${look.band}`} />
    <button className={`shrink-0 ${look.row} ${look.cancel}`} onClick={() => onTap(-1)}>
      {tr('Cancel')}
    </button>
  </VomoSlidingUpWidget>
)
