import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  /** An animation of any kind, or a picture. */
  resourceUrl: string
  /** Its size and corners. */
  className?: string
}

/** Shows a background, a vehicle or an animation as it looks in a room, again and again. */
export const VomoMeStoreItemPreviewDialog = ({ resourceUrl, className = 'h-[70cqh] w-[100cqw]' }: Props) => (
  <div className={`overflow-clip ${className}`}>
    <VomoEffectPlayer key={resourceUrl} src={resourceUrl} loop fit="contain" />
  </div>
)
