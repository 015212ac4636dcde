import { luckyNumControllerProvider } from '#/services/room_manager/gift/lucky_controllers'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

/** Lucky numbers. */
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
