import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  /** Address of an animation in any supported format, or of a picture. */
  resourceUrl: string
  /** Classes for the size and the corners. */
  className?: string
}

/** Plays the preview of a room background, vehicle or page animation in a loop. */
export const VomoMeStoreItemPreviewDialog = ({ resourceUrl, className = 'h-[70cqh] w-[100cqw]' }: Props) => (
  <div className={`overflow-clip ${className}`}>
    <VomoEffectPlayer key={resourceUrl} src={resourceUrl} loop fit="contain" />
  </div>
)
