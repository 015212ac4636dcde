import { deviceDataProvider } from '../../../../../services/state_manager/device_data'
import { VomoRoomBannerWidget } from './vomo_room_banner'
import { VomoRoomPendantWidget } from './vomo_room_pendant'

/** What hangs over the end of the chat. Each has a place of its own, so that none moves when another comes or goes. */
export const VomoVoiceRoomBannerLayer = ({ roomId }: { roomId: string }) => (
  <div className="flex max-h-full flex-col-reverse items-center overflow-y-auto [scrollbar-width:none]">
    <div className="pointer-events-auto h-48 shrink-0">
      <VomoRoomBannerWidget roomId={roomId} position={2} />
    </div>
    <div className="pointer-events-auto my-12 h-63 shrink-0">
      {!deviceDataProvider().state?.isVersionAuditing && <VomoRoomPendantWidget roomId={roomId} />}
    </div>
    <div className="pointer-events-auto h-48 shrink-0">
      <VomoRoomBannerWidget roomId={roomId} position={6} />
    </div>
  </div>
)
