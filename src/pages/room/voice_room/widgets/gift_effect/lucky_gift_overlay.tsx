import type { LuckBigPayload } from '#/model/gift/banner'
import { luckyGiftControllerProvider } from '#/services/room_manager/gift/lucky_controllers'
import { tr } from '#/utils/translate'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

const places = ['-top-70 left-0', 'top-20 -left-70', 'top-20 left-70']

/** Plays an animation with the user's name and their win when a lucky gift has won coins. */
export function LuckyGiftOverlay({ roomId }: { roomId: string }) {
  const wins = luckyGiftControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={wins}>
      {(task) => (
        <VomoEffectPlayer
          src={task.data.film}
          {...contentOf(task.data.win)}
          className={`absolute h-812 w-full ${places[task.place]}`}
          onComplete={() => wins.removeTask(task)}
        />
      )}
    </VomoQueueWidget>
  )
}

function contentOf({ userBaseInfo, amount, multiply }: LuckBigPayload) {
  const times = multiply === null ? '' : tr('{} times', Number.isInteger(multiply) ? multiply.toFixed(1) : multiply)
  return {
    pictures: userBaseInfo.avatar ? { Avatar: userBaseInfo.avatar } : {},
    texts: { Win: tr('Win {}', amount), Times: times, text: userBaseInfo.nick },
  }
}
