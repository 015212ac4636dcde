import type { ReactNode } from 'react'
import { usePage } from '../router/page_stack'
import { tr } from '../utils/translate'
import { AssetGenImage } from './asset_gen_image'

interface Props {
  titleStr?: string
  actions?: ReactNode
  /** In place of closing the page. */
  onPressed?: () => void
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
      <div className="relative flex h-56 items-center px-10">
        <button onClick={onPressed ?? (() => page.close())} aria-label={tr('Back')}>
          <AssetGenImage src="assets/images/app_back.webp" className="size-36" matchTextDirection />
        </button>
        {titleStr && (
          <h1 className="pointer-events-none absolute inset-x-56 truncate text-center font-semibold text-title sp-16">
            {titleStr}
          </h1>
        )}
        <div className="ms-auto flex items-center">{actions}</div>
      </div>
    </header>
  )
}
