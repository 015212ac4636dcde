import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  /** Address of an animation in any supported format, or of a picture. */
  resourceUrl: string
  /** Classes for the size and the corners. */
  className?: string
}

/** Shows a background, a vehicle or another animation as it looks in a room, in a loop. */
export const VomoMeStoreItemPreviewDialog = ({ resourceUrl, className = 'h-[70cqh] w-[100cqw]' }: Props) => (
  <div className={`overflow-clip ${className}`}>
    <VomoEffectPlayer key={resourceUrl} src={resourceUrl} loop fit="contain" />
  </div>
)
