import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoSpinner } from '#/widgets/vomo_spinner'

/** Loading animation. A plain spinner is shown until its file is loaded. */
export const LoadingAnimation = ({ className }: { className: string }) => (
  <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className={className}>
    <VomoSpinner className="size-full" />
  </VomoEffectPlayer>
)
