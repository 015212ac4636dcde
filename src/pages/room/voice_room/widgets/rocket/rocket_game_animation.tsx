import { useEffect, useRef } from 'react'
import type { RocketGameModel } from '../../../../../model/room/rocket_game'
import { roomManagerProvider } from '../../../../../services/room_manager/room_manager'
import { GlobalTextDecoration } from '../../../../../utils/global_text_decoration'
import { tr } from '../../../../../utils/translate'
import { oneFinger } from '../../../../../widgets/one_finger'
import { VomoEffectPlayer } from '../../../../../widgets/svga/vomo_effect_player'

interface Props {
  rocket: RocketGameModel
  close: () => void
}

/** The banner that tells everybody of a rocket that has started. A tap leads to its room, and a swipe up puts it away. */
export function RocketGameAnimation({ rocket, close }: Props) {
  const banner = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const away = GlobalTextDecoration.isRightToLeft ? '-110%' : '110%'
    const back = GlobalTextDecoration.isRightToLeft ? '110%' : '-110%'
    const flight = banner.current!.animate(
      [
        { translate: away, easing: 'cubic-bezier(0.33, 0, 0.32, 1)' },
        { translate: '0', offset: 666 / 4333 },
        { translate: '0', offset: 3666 / 4333, easing: 'cubic-bezier(0.69, 0, 0.67, 1)' },
        { translate: back },
      ],
      { duration: 4333, fill: 'both' },
    )
    flight.onfinish = close
    return () => flight.cancel()
  }, [close])

  const enter = () => {
    const room = roomManagerProvider()
    if (room.currentRoomID !== rocket.roomId) void room.tryEnterRoomWithConfirmDialog(rocket.roomId)
  }
  const start = useRef(Number.NaN)
  return (
    <div ref={banner} className="mx-12 mt-14 pt-safe">
      <button
        className="relative isolate flex h-100 w-351 touch-none items-center gap-5 pr-29 pl-56 font-semibold text-white/90 sp-12"
        onClick={enter}
        {...oneFinger(
          ({ clientY }) => void (start.current = clientY),
          ({ clientY }) => clientY < start.current - 8 && close(),
          () => void (start.current = Number.NaN),
        )}
      >
        <VomoEffectPlayer
          src={`assets/images/big_rocket_ani_b_lv${rocket.look}.pag`}
          loop
          className="absolute inset-0 -z-1"
        />
        <bdi className="truncate">{rocket.roomName}</bdi>
        <span className="shrink-0">
          {tr(' launched the')} <bdi>LV{rocket.level ?? 1}</bdi> {tr(' rocket')}!
        </span>
        <VomoEffectPlayer src="assets/images/big_rocket_ani_f.pag" loop className="absolute inset-0" />
      </button>
    </div>
  )
}
