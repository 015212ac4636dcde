import { AssetGenImage } from './asset_gen_image'
import { VomoEffectPlayer } from './svga/vomo_effect_player'

/** Turns while something is on its way. */
export const LoadingAnimation = ({ className }: { className: string }) => (
  <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className={className}>
    <AssetGenImage src="assets/images/app_loading.webp" className="size-full animate-spin" />
  </VomoEffectPlayer>
)
