import { MVP } from '#/model/room/rocket_game'
import { VomoQueueWidget } from '#/pages/room/voice_room/widgets/gift_effect/vomo_queue_widget'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { rocketGameVapListProvider } from './rocket_game_vap_list'

/** The start of the rocket, with whoever gave most. */
export function VomoRocketGameLayer({ roomId }: { roomId: string }) {
  const rockets = rocketGameVapListProvider(roomId)
  return (
    <VomoQueueWidget queue={rockets}>
      {(task) => {
        const mvp = task.data.winner(MVP)
        return (
          <VomoEffectPlayer
            src={`assets/animations/big_rocket_fly_lv${task.data.look}.mp4`}
            fit="cover"
            texts={{ name: mvp?.nick ?? '' }}
            pictures={{ user: mvp?.avatar ?? '' }}
            className="absolute inset-0"
            onComplete={() => rockets.removeTask(task)}
          />
        )
      }}
    </VomoQueueWidget>
  )
}
