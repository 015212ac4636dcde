import { useState } from 'react'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import type { VoiceRoomController } from '#/services/room_manager/voice_room_controller'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/**
 * Small button for the room that the user is still in while they use other pages. A tap returns to the room's page, and
 * the cross in its corner leaves the room.
 */
export function VomoRoomButton({ room }: { room: VoiceRoomController }) {
  const info = useWatch(roomInfoDataProvider(room.roomId)).value?.detailInfo
  const [isBusy, setBusy] = useState(false)
  const run = (action: Promise<void>) => {
    setBusy(true)
    void action.finally(() => setBusy(false))
  }
  return (
    <div className="relative size-80">
      <VomoEffectPlayer src="assets/animations/lottie_mic_wave.json" loop className="size-full" />
      <button
        className="absolute inset-0 flex items-center justify-center transition-[scale] active:scale-90"
        aria-label={info?.title}
        disabled={isBusy}
        onClick={() => run(roomManagerProvider().enterRoomAgain())}
      >
        <VomoAvatarWidget avatar={info?.avatar} size={56} />
      </button>
      <button
        className="absolute end-0 top-0 flex size-20 items-center justify-center rounded-full bg-black/30 text-white"
        aria-label={tr('Leave the room')}
        disabled={isBusy}
        onClick={() => run(room.leave())}
      >
        <AssetGenImage src="assets/images/ic_outline_close.webp" isTinted className="size-16" />
      </button>
    </div>
  )
}
