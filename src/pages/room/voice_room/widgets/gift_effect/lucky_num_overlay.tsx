import { luckyNumControllerProvider } from '#/services/room_manager/gift/lucky_controllers'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

/** Plays an animation with the sender's name when a combo of lucky gifts reaches one of its steps (10 to 5000). */
export function LuckyNumOverlay({ roomId }: { roomId: string }) {
  const numbers = luckyNumControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={numbers}>
      {(task) => (
        <VomoEffectPlayer
          src={task.data.film}
          texts={{ text: task.data.nick }}
          className="absolute top-0 h-812 w-full"
          onComplete={() => numbers.removeTask(task)}
        />
      )}
    </VomoQueueWidget>
  )
}
