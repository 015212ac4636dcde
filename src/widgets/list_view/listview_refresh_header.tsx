import { AssetGenImage } from '../asset_gen_image'
import { VomoEffectPlayer } from '../svga_player/vomo_effect_player'

/** Shows in the room that the pulled content leaves. */
export const JRefreshHeader = () => (
  <div className="absolute inset-x-0 top-0 flex h-[calc(var(--pull,0)*var(--travel))] items-center justify-center overflow-clip transition-[height] duration-(--settle)">
    <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className="size-32">
      <AssetGenImage src="assets/images/app_loading.webp" className="size-32 animate-spin" />
    </VomoEffectPlayer>
  </div>
)
