import { UserRoomIdentity } from '#/model/room/room_info'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { VomoRoomBannerWidget } from './vomo_room_banner'
import { VomoRoomPendantWidget } from './vomo_room_pendant'

/**
 * Banners and small buttons beside the chat. If less than 183 units of height are free, the upper banner is hidden;
 * below 123 units, so is the lower one. The width is always 70 units, so the queries can use aspect ratios.
 */
export function VomoVoiceRoomBannerLayer({ roomId }: { roomId: string }) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  return (
    <div
      className={`pointer-events-none absolute end-0 bottom-8 w-70 [container-type:size] ${identity === UserRoomIdentity.audience ? 'top-0' : 'top-36'}`}
    >
      <div className="absolute inset-x-0 bottom-0 flex flex-col items-center gap-12 *:pointer-events-auto *:empty:hidden">
        <div className="[@container(aspect-ratio>70/183)]:hidden">
          <VomoRoomBannerWidget roomId={roomId} position={6} />
        </div>
        <div>{!deviceDataProvider().state?.isVersionAuditing && <VomoRoomPendantWidget roomId={roomId} />}</div>
        <div className="[@container(aspect-ratio>70/123)]:hidden">
          <VomoRoomBannerWidget roomId={roomId} position={2} />
        </div>
      </div>
    </div>
  )
}
