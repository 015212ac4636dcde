import { tr } from '../utils/translate'
import { AssetGenImage } from './asset_gen_image'

export const VomoLoadingWidget = ({ message = tr('Loading...') }: { message?: string | undefined }) => (
  <div className="rounded-w-24 bg-black/80 px-12 py-19">
    <div className="flex w-96 flex-col items-center gap-8">
      <AssetGenImage src="assets/images/app_loading.webp" className="size-56 animate-spin" />
      <p className="line-clamp-20 text-center text-white/60 sp-13">{message}</p>
    </div>
  </div>
)
