import { roomInfoDataProvider } from '../../../services/room_manager/room_info_data'
import { useWatch } from '../../../state/use_state_object'
import { AssetGenImage } from '../../../widgets/asset_gen_image'
import { VomoEffectPlayer } from '../../../widgets/svga_payler/vomo_effect_player'

/** The picture or the film that the owner has chosen, dimmed so that everything over it can be read. */
export function VomoRoomBackgroundLayer({ roomId }: { roomId: string }) {
  const own = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo.backgroundUrl
  return (
    <div className="absolute inset-0 bg-[#150f22]">
      <AssetGenImage src="assets/images/bg_room_default.webp" matchTextDirection className="size-full object-cover" />
      {own && (
        <div className="absolute inset-0">
          <VomoEffectPlayer src={own} loop />
        </div>
      )}
      <div className="absolute inset-0 bg-black/50" />
      <div className="absolute inset-x-0 top-0 h-140 bg-linear-to-b from-black/50" />
      <div className="absolute inset-x-0 bottom-0 h-140 bg-linear-to-t from-black/50" />
    </div>
  )
}
