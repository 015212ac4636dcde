import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  image?: AssetImage
  text?: string
  /** What one can do about it. */
  children?: ReactNode
}

/** In place of a list without items: the `empty` view of `Loaded` and of lists, which know that it is one. */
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
