import { AssetGenImage } from './asset_gen_image'

export const VomoSpinner = ({ className }: { className: string }) => (
  <AssetGenImage src="assets/images/app_loading.webp" className={`animate-spin ${className}`} />
)
