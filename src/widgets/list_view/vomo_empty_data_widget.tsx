import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  image?: AssetImage
  text?: string
  /** Shown below the text, for example a button. */
  children?: ReactNode
}

/**
 * View for an empty list. Use it only as `empty` of `Loaded` or of a list. Elsewhere, it could appear although loading
 * has failed.
 */
export const VomoEmptyDataWidget = ({
  image = 'assets/images/icAppNodata.webp',
  text = tr("There's nothing here."),
  children,
}: Props) => (
  <div className="flex grow flex-col items-center justify-center py-16">
    <AssetGenImage src={image} className="size-160" />
    <p className="px-24 text-center opacity-60 sp-14">{text}</p>
    {children}
  </div>
)
