import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** A small empty view. In white, its text stands farther from the picture. */
export const VomoNoDataWidget = ({ isWhite }: { isWhite?: boolean }) => (
  <div
    className={`flex h-200 w-160 shrink-0 flex-col items-center sp-12 ${isWhite ? 'gap-10 text-white' : 'text-[#bcbcbc]'}`}
  >
    <AssetGenImage src="assets/images/icAppNodata.webp" className="size-160" />
    {tr("There's nothing here.")}
  </div>
)
