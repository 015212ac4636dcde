import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { useWatch } from '#/state/use_state_object'
import { AssetGenImage, preloadAsset } from '#/widgets/asset_gen_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { picturesOf } from './widgets/mic_area/vomo_game_mic_area_utils'

const night = 'assets/images/bg_room_default.webp'
// Preloaded together with this file, so that a room doesn't open with a black background.
preloadAsset(night)

/**
 * The room's background: the picture of the open game if it has one, otherwise the picture or animation chosen by the
 * owner or an admin, otherwise a default picture. It is dimmed, so that the text above it is readable.
 */
export function VomoRoomBackgroundLayer({ roomId }: { roomId: string }) {
  const own = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo.backgroundUrl
  const { currentSelectState, lobbyType } = useWatch(roomMicAreaStateControllerProvider())
  const game = currentSelectState && picturesOf(lobbyType).roomBackground
  return (
    <div className="absolute inset-0 bg-black">
      <AssetGenImage src={game || night} matchTextDirection className="size-full object-cover" />
      {own && !game && (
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
