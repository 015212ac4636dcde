import type { RocketGameModel } from '#/model/room/rocket_game'
import { BannerBackground, FlyingBanner } from '#/pages/room/voice_room/widgets/gift_barrage/gift_barrage_animation'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { trWith } from '#/utils/translate'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  rocket: RocketGameModel
  close: () => void
}

/** A banner about a rocket that was launched in some room. A tap asks the user whether to enter that room. */
export function RocketGameAnimation({ rocket, close }: Props) {
  const enter = () => {
    const room = roomManagerProvider()
    if (room.currentRoomID !== rocket.roomId) void room.tryEnterRoomWithConfirmDialog(rocket.roomId)
  }
  return (
    <FlyingBanner onTap={enter} close={close}>
      <span className="relative isolate flex size-full items-center gap-5 pr-29 pl-56 font-semibold text-white/90 sp-12">
        <BannerBackground
          src={`assets/images/big_rocket_ani_b_lv${rocket.look}.pag`}
          className="absolute inset-0 -z-1"
        />
        <bdi className="truncate">{rocket.roomName}</bdi>
        <span className="shrink-0">{trWith('launched the {} rocket!', <bdi>LV{rocket.level ?? 1}</bdi>)}</span>
        <VomoEffectPlayer src="assets/images/big_rocket_ani_f.pag" loop className="absolute inset-0" />
      </span>
    </FlyingBanner>
  )
}
