import { type ReactNode, useEffect, useReducer, useRef, useState } from 'react'
import { comboButtonProvider } from '#/services/room_manager/combo/combo_button'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Minimum time between two burst animations in milliseconds, however fast the user taps. */
const PAUSE = 200

export function VomoVoiceRoomComboButtonLayer({ roomId }: { roomId: string }): ReactNode {
  const button = comboButtonProvider(roomId)
  const shown = useWatch(button)
  return shown && <VomoComboButtonWidget {...shown} onTap={() => button.tap()} />
}

interface Props {
  endsAt: number
  isLeaving?: boolean
  onTap: () => void
}

/**
 * The button that appears after the user has sent a gift. Each tap sends the same gift again, until the countdown ends.
 */
function VomoComboButtonWidget({ endsAt, isLeaving, onTap }: Props) {
  const [bursts, setBursts] = useState<readonly number[]>([])
  const lastBurst = useRef(0)
  const tap = () => {
    onTap()
    const now = performance.now()
    if (now - lastBurst.current < PAUSE) return
    lastBurst.current = now
    setBursts((bursts) => [...bursts, now])
  }
  return (
    <div className="absolute inset-x-0 bottom-[calc(52/812*100cqh)] flex justify-center pb-safe">
      <button
        ref={ignoreStrayTaps}
        aria-label={tr('Send')}
        disabled={isLeaving}
        className="pointer-events-auto relative size-100 touch-none transition duration-75 active:scale-90 disabled:opacity-0 disabled:duration-500"
        onClick={tap}
      >
        <i className="absolute inset-20 rounded-full bg-main-primary" /> {/* visible until the animation has loaded */}
        {bursts.map((burst) => (
          <VomoEffectPlayer
            key={burst}
            src="assets/animations/combo_effect.pag"
            className="absolute inset-0"
            onComplete={() => setBursts((bursts) => bursts.filter((other) => other !== burst))}
          />
        ))}
        <VomoEffectPlayer src="assets/animations/combo_button_animation.pag" loop className="absolute inset-0" />
        <Countdown endsAt={endsAt} />
      </button>
    </div>
  )
}

function Countdown({ endsAt }: { endsAt: number }) {
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0)
  useEffect(() => {
    const timer = setInterval(tick, 250)
    return () => clearInterval(timer)
  }, [])
  const seconds = Math.max(0, endsAt - Date.now()) / 1000
  return (
    <span className="absolute inset-x-0 bottom-43 text-center font-extrabold text-white leading-none sp-16">
      {seconds.toFixed(1)}s
    </span>
  )
}
