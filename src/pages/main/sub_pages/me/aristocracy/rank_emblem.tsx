import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  /** Picture that is shown until the animation plays, or instead of it if there is none. */
  icon: string
  film: string | null | undefined
}

/** Emblem of a noble grade or VIP level, with an animation if there is one. */
export function RankEmblem({ icon, film }: Props) {
  const still = (
    <div className="flex size-full items-center justify-center">
      <VomoNetworkImage src={icon} size={175} fit="contain" error={null} loading="eager" />
    </div>
  )
  return (
    <div className="mx-auto size-200">
      {film ? (
        <VomoEffectPlayer src={film} loop fit="contain">
          {still}
        </VomoEffectPlayer>
      ) : (
        still
      )}
    </div>
  )
}
