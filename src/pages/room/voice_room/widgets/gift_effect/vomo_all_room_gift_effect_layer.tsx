import { allRoomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

/** Plays an animation with the gift's picture for each gift that was sent to everybody in the room. */
export function VomoAllRoomGiftEffectLayer({ roomId }: { roomId: string }) {
  const gifts = allRoomGiftControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={gifts}>
      {(task) => (
        <VomoEffectPlayer
          src="assets/animations/all_room_gift_effect.svga"
          pictures={{ gift: task.data.url }}
          fit="contain"
          onComplete={() => gifts.removeTask(task)}
        />
      )}
    </VomoQueueWidget>
  )
}
