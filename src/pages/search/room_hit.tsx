import type { SearchRoomResult } from '#/model/home/home_list_model'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { tap } from '#/widgets/tap'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { searchPageVMProvider } from './search_page_vm'

/** A room in the search results. A tap enters it. */
export function RoomHit({ room }: { room: SearchRoomResult }) {
  const enter = () => {
    if (!room.roomId) return
    searchPageVMProvider().remember()
    void roomManagerProvider().tryEnterRoom(room.roomId, { fromUid: room.roomUid })
  }
  return (
    <div {...tap(enter)} className="flex h-88 items-center gap-12 px-16">
      <VomoNetworkImage src={room.avatar} size={72} blurHash={BLUR} className="rounded-w-12" />
      <div className="flex min-w-0 grow flex-col items-start gap-6">
        <p dir="auto" className="w-full truncate font-semibold sp-14">
          {room.title}
        </p>
        <VomoUserIdWidget id={room.roomNo} hasPrettyNo={room.hasPrettyNo} className="text-white/60 sp-12" />
        <div className="flex items-center gap-6">
          <span className="flex h-18 items-center gap-4 rounded-full bg-linear-to-r from-[#7b3ff2] to-[#c04ff0] px-8 sp-10">
            <VomoEffectPlayer src="assets/animations/lottie_live_animation.json" loop className="size-10" />
            {tr('Chat')}
          </span>
          <VomoCountryWidget countryCode={room.countryCode} />
        </div>
      </div>
    </div>
  )
}
