import { GiftFile, roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

/** Plays the full-screen animations of gifts. */
export function VomoVoiceRoomGiftLayer({ roomId }: { roomId: string }) {
  const films = roomGiftControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={films}>
      {(task) =>
        task.data instanceof GiftFile && (
          <VomoEffectPlayer src={task.data.url} onComplete={() => films.removeTask(task)} />
        )
      }
    </VomoQueueWidget>
  )
}
