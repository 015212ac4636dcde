import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoSpinner } from '#/widgets/vomo_spinner'

/** Loading animation. Until its file has loaded, a plain spinner is shown. */
export const LoadingAnimation = ({ className }: { className: string }) => (
  <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className={className}>
    <VomoSpinner className="size-full" />
  </VomoEffectPlayer>
)
