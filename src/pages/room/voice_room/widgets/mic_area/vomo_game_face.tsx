import type { FaceModel } from '../../../../../model/room/face'
import { GlobalTextDecoration } from '../../../../../utils/global_text_decoration'
import { VomoCustomLoaderNetworkImage } from '../../../../../widgets/network_image'
import { VomoEffectPlayer } from '../../../../../widgets/svga/vomo_effect_player'

interface Props {
  face: FaceModel
  /** Called when the face has played once. Without it, an animated face plays until it is taken away. */
  onComplete?: () => void
}

/** A face that somebody has sent to the room. */
export const VomoGameFaceWidget = ({ face: { dynamicPic, arName, enName }, onComplete }: Props) =>
  dynamicPic.endsWith('.svga') ? (
    <VomoEffectPlayer src={dynamicPic} loop={!onComplete} onComplete={onComplete} className="size-60" />
  ) : (
    <VomoCustomLoaderNetworkImage src={dynamicPic} size={60} alt={GlobalTextDecoration.toggle(arName, enName)} />
  )
