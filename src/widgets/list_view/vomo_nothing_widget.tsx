import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

export const VomoNothingWidget = ({ className = 'text-white/60' }: { className?: string }) => (
  <div className="flex flex-col items-center">
    <AssetGenImage src="assets/images/default_nothing_placeholder.webp" className="size-160" />
    <p className={`max-w-full truncate sp-14 ${className}`}>{tr("There's nothing here.")}</p>
  </div>
)
