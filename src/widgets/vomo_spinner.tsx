import { AssetGenImage } from './asset_gen_image'

/** Turns while something is on its way. */
export const VomoSpinner = ({ className }: { className: string }) => (
  <AssetGenImage src="assets/images/app_loading.webp" className={`animate-spin ${className}`} />
)
