import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import type { AsyncValue } from '#/state/state_object'
import { refusalOf } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoLoadingWidget } from '#/widgets/dialogs/vomo_loading'
import { VomoFailedWidget } from './vomo_failed_widget'

interface Props {
  image?: AssetImage
  text?: string
  /** The text's colour. */
  className?: string
  /** Stands under the text. */
  children?: ReactNode
}

/** In place of a list without items. */
export const VomoEmptyDataWidget = ({
  image = 'assets/images/icAppNodata.webp',
  text = tr("There's nothing here."),
  className = 'text-white/60',
  children,
}: Props) => (
  <div className="flex grow flex-col items-center justify-center">
    <AssetGenImage src={image} className="size-160" />
    <p className={`px-24 text-center sp-14 ${className}`}>{text}</p>
    {children}
  </div>
)

VomoEmptyDataWidget.musicEmpty = (onTap: () => void) => (
  <div className="flex flex-col items-center gap-20 text-white">
    <p className="sp-16">{tr('The playlist is empty')}</p>
    <button className="h-36 rounded-w-16 bg-linear-to-br from-[#b31618] to-[#0600b9] px-24 sp-14" onClick={onTap}>
      {tr('Go to add')}
    </button>
  </div>
)

interface Cases {
  error?: (error: unknown) => ReactNode
  /** Offered after a failure. */
  retry?: () => void
  loading?: () => ReactNode
}

/** For a page that shows one thing: the server may say why there is none. */
export const orWhy = (retry: () => void): Cases => ({
  error(error) {
    const why = refusalOf(error)
    return why ? <VomoEmptyDataWidget text={why} /> : <VomoFailedWidget onRetry={retry} />
  },
})

/** The view of a value that takes time, or of what stands in its place. An empty list counts as the error "empty". */
export function whenEmptyData<T>(
  { isLoading, value, error }: AsyncValue<T | undefined>,
  data: (value: T) => ReactNode,
  cases: Cases = {},
): ReactNode {
  const isEmpty = Array.isArray(value) && !value.length
  if (value !== undefined && !isEmpty) return data(value)
  if (isLoading && value === undefined && error === undefined)
    return (
      cases.loading?.() ?? (
        <div className="flex grow items-center justify-center">
          <VomoLoadingWidget />
        </div>
      )
    )
  const view = cases.error?.(isEmpty ? 'empty' : error)
  if (view !== undefined) return view
  return isEmpty || !cases.retry ? <VomoEmptyDataWidget /> : <VomoFailedWidget onRetry={cases.retry} />
}
