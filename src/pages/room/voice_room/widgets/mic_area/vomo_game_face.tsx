import type { FaceModel } from '#/model/room/face'
import { lazyPage } from '#/router/lazy_page'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

const VomoGameFaceHolder = lazyPage(
  async () => (await import('#/pages/room/voice_room/widgets/game_face/vomo_game_face_holder')).VomoGameFaceHolder,
)

interface Props {
  /** ID of the chat message that contains the face. */
  id: string
  face: FaceModel
  /**
   * Called when an SVGA animation has played once. Without this function, it repeats. Never called for other pictures
   * and for small games.
   */
  onComplete?: () => void
}

/** A face (an animated emoji or a small game) that a user has sent to the room. */
export function VomoGameFaceWidget({ id, face, onComplete }: Props) {
  const { dynamicPic, arName, enName } = face
  if (face.isGame) return <VomoGameFaceHolder key={id} id={id} face={face} />
  if (dynamicPic.endsWith('.svga'))
    return <VomoEffectPlayer src={dynamicPic} loop={!onComplete} onComplete={onComplete} className="size-60" />
  return <VomoCustomLoaderNetworkImage src={dynamicPic} size={60} alt={GlobalTextDecoration.toggle(arName, enName)} />
}
