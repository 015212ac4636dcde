import type { ReactNode } from 'react'
import { tr } from '../utils/translate'

interface Props {
  items: readonly string[]
  /** Gets the index of the chosen item, or -1 for "Cancel". */
  onTap: (index: number) => void
  /** What stands above the items. */
  head: ReactNode
  look: { sheet: string; items: string; row: string; band: string; cancel: string }
}

/** Choices under each other, and below them a way out. */
export const ChoiceSheet = ({ items, onTap, head, look }: Props) => (
  <div className={`flex max-h-full w-full flex-col pb-safe sp-16 ${look.sheet}`}>
    {head}
    <div className={`overflow-y-auto ${look.items}`}>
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
  </div>
)
