import { BaseUserInfo } from '#/model/me/base_user_info'
import { VomoQueueWidget } from '#/pages/room/voice_room/widgets/gift_effect/vomo_queue_widget'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Plays a full-screen animation with the name and avatar of the user who has won a PK. */
export function VomoPKWinnerLayer({ roomId }: { roomId: string }) {
  const films = roomGiftControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={films}>
      {(task) =>
        task.data instanceof BaseUserInfo && (
          <VomoEffectPlayer
            src="assets/animations/pk_win.svga"
            fit="cover"
            pictures={{ avatar02: task.data.avatar ?? '' }}
            hasRoundPictures
            texts={{ userName: task.data.nick }}
            className="absolute inset-0"
            onComplete={() => films.removeTask(task)}
          />
        )
      }
    </VomoQueueWidget>
  )
}
