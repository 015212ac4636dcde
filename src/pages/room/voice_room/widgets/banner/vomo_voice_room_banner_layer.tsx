import { UserRoomIdentity } from '../../../../../model/room/room_info'
import { roomIdentifyProvider } from '../../../../../services/room_manager/room_identify'
import { deviceDataProvider } from '../../../../../services/state_manager/device_data'
import { useWatch } from '../../../../../state/use_state_object'
import { VomoRoomBannerWidget } from './vomo_room_banner'
import { VomoRoomPendantWidget } from './vomo_room_pendant'

/**
 * What hangs at the end of the chat, for the staff below the button that clears it. Each has a place of its own, so that
 * none moves when another comes or goes. Where the chat is short, they fade out at its top and can be scrolled.
 */
export function VomoVoiceRoomBannerLayer({ roomId }: { roomId: string }) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  return (
    <div
      className={`pointer-events-none absolute end-0 bottom-8 flex w-70 flex-col-reverse items-center overflow-y-auto [mask-image:linear-gradient(transparent_calc(12*var(--w)),black_calc(26*var(--w)))] [scrollbar-width:none] *:pointer-events-auto *:shrink-0 ${identity === UserRoomIdentity.audience ? 'top-0' : 'top-36'}`}
    >
      <div className="h-48">
        <VomoRoomBannerWidget roomId={roomId} position={2} />
      </div>
      <div className="my-12 h-63">
        {!deviceDataProvider().state?.isVersionAuditing && <VomoRoomPendantWidget roomId={roomId} />}
      </div>
      <div className="h-48">
        <VomoRoomBannerWidget roomId={roomId} position={6} />
      </div>
    </div>
  )
}
