import { MVP, RocketGameModel } from '#/model/room/rocket_game'
import { VomoQueueWidget } from '#/pages/room/voice_room/widgets/gift_effect/vomo_queue_widget'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { useWatch } from '#/state/use_state_object'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { rocketGameVapListProvider } from './rocket_game_vap_list'

/** Plays the full-screen animation of a launched rocket, with the name and avatar of its MVP. */
export function VomoRocketGameLayer({ roomId }: { roomId: string }) {
  useWatch(rocketGameVapListProvider(roomId))
  const films = roomGiftControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={films}>
      {(task) => {
        if (!(task.data instanceof RocketGameModel)) return null
        const mvp = task.data.winner(MVP)
        return (
          <VomoEffectPlayer
            src={`assets/animations/big_rocket_fly_lv${task.data.look}.mp4`}
            fit="cover"
            texts={{ name: mvp?.nick ?? '' }}
            pictures={{ user: mvp?.avatar ?? '' }}
            className="absolute inset-0"
            onComplete={() => films.removeTask(task)}
          />
        )
      }}
    </VomoQueueWidget>
  )
}
