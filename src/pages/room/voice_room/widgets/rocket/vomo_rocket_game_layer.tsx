import { MVP } from '#/model/room/rocket_game'
import { useWatch } from '#/state/use_state_object'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { rocketGameVapListProvider } from './rocket_game_vap_list'

/** The start of the rocket, with whoever gave most. */
export function VomoRocketGameLayer({ roomId }: { roomId: string }) {
  const rockets = rocketGameVapListProvider(roomId)
  const [rocket] = useWatch(rockets)
  if (!rocket) return null
  const mvp = rocket.winner(MVP)
  return (
    <VomoEffectPlayer
      key={rockets.version}
      src={`assets/animations/big_rocket_fly_lv${rocket.look}.mp4`}
      fit="cover"
      texts={{ name: mvp?.nick ?? '' }}
      pictures={{ user: mvp?.avatar ?? '' }}
      className="absolute inset-0"
      onComplete={() => rockets.whenBarrageAnimationDone()}
    />
  )
}
