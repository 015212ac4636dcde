import { pkWinnerProvider } from '#/services/room_manager/pk/pk_data'
import { useWatch } from '#/state/use_state_object'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Celebrates who has won a PK. */
export function VomoPKWinnerLayer({ roomId }: { roomId: string }) {
  const winner = useWatch(pkWinnerProvider(roomId))
  if (!winner) return null
  return (
    <VomoEffectPlayer
      key={winner.uid}
      src="assets/animations/pk_win.svga"
      fit="cover"
      pictures={{ avatar02: winner.avatar ?? '' }}
      hasRoundPictures
      texts={{ userName: winner.nick }}
      className="absolute inset-0"
      onComplete={() => {
        pkWinnerProvider(roomId).state = null
      }}
    />
  )
}
