import type { ReactNode } from 'react'
import { usePage } from '../router/page_stack'
import { tr } from '../utils/translate'
import { AssetGenImage } from './asset_gen_image'

interface Props {
  titleStr?: string
  actions?: ReactNode
  /** In place of closing the page. */
  onPressed?: (() => void) | undefined
  noNeedBg?: boolean
}

/** The title bar of a page. */
export function VomoSimpleAppBar({ titleStr, actions, onPressed, noNeedBg }: Props) {
  const page = usePage()
  return (
    <header className="relative shrink-0 pt-safe">
      {noNeedBg === undefined && (
        <AssetGenImage src="assets/images/appbar_bg.webp" className="absolute inset-0 size-full object-cover" />
      )}
      <div className="relative grid h-56 grid-cols-[1fr_minmax(0,auto)_1fr] items-center px-10">
        <button aria-label={tr('Back')} className="justify-self-start" onClick={onPressed ?? (() => page.close())}>
          <AssetGenImage src="assets/images/app_back.webp" className="size-36" matchTextDirection />
        </button>
        <h1 dir="auto" className="truncate px-8 font-semibold text-title sp-16">
          {titleStr}
        </h1>
        <div className="flex items-center justify-self-end">{actions}</div>
      </div>
    </header>
  )
}
