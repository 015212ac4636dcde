import type { ReactNode } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { AssetGenImage } from './asset_gen_image'
import { VomoBackButton } from './buttons/vomo_back_button'

interface Props {
  titleStr?: string
  /** Small text above the title. */
  note?: string | false
  actions?: ReactNode
  /** Runs instead of closing the page, also when the user presses the back key. */
  onPressed?: (() => void) | false
  noNeedBg?: boolean
}

/** The title bar of a page. */
export function VomoSimpleAppBar({ titleStr, note, actions, onPressed = false, noNeedBg }: Props) {
  useBackGuard(onPressed)
  const title = titleStr && (
    <h1 dir="auto" className="truncate px-8 font-semibold text-title sp-16">
      {titleStr}
    </h1>
  )
  return (
    <header className="relative shrink-0 pt-safe">
      {noNeedBg === undefined && (
        <AssetGenImage src="assets/images/appbar_bg.webp" className="absolute inset-0 size-full object-cover" />
      )}
      <div className="relative grid h-56 grid-cols-[minmax(max-content,1fr)_minmax(0,auto)_minmax(max-content,1fr)] items-center px-10">
        <VomoBackButton onClick={onPressed || undefined} />
        {note ? (
          <div className="min-w-0 text-center">
            <p className="leading-tight text-white/60 sp-10">{note}</p>
            {title}
          </div>
        ) : (
          title
        )}
        <div className="col-start-3 flex items-center justify-self-end">{actions}</div>
      </div>
    </header>
  )
}
