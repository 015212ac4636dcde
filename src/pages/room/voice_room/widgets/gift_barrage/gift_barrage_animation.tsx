import { type ComponentProps, createContext, type ReactNode, use, useEffect, useReducer, useRef } from 'react'
import { type SlideStep, VomoSlide } from '#/pages/room/voice_room/widgets/gift_effect/vomo_slide'
import { router } from '#/router/app_router'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { useWatch } from '#/state/use_state_object'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Milliseconds from the moment when a banner flies in until it has left the screen. */
const DURATION = 4333
const path: readonly SlideStep[] = [
  [0, '100cqw', 'cubic-bezier(0.33, 0, 0.32, 1)'],
  [666 / DURATION, '0px'],
  [3666 / DURATION, '0px', 'cubic-bezier(0.69, 0, 0.67, 1)'],
  [1, '-100cqw'],
]

/** Milliseconds after which a banner flies in even if its background animation hasn't started. */
const MAX_WAIT = 4000
const OnFilmStartContext = createContext(() => {})

/**
 * The background animation of a flying banner. The banner flies in when this starts, but after 4 seconds at the latest.
 * Until the animation starts, the banner has a dark background.
 */
export const BannerBackground = (props: ComponentProps<typeof VomoEffectPlayer>) => (
  <VomoEffectPlayer loop {...props} onStart={use(OnFilmStartContext)}>
    <i className="absolute inset-x-8 inset-y-22 rounded-full bg-black/70" />
  </VomoEffectPlayer>
)

interface FlyingProps {
  onTap: () => void
  close: () => void
  /** Time on the screen in milliseconds. */
  duration?: number
  /** True if `children` contain a `BannerBackground`. The banner then waits for its animation before it flies in. */
  hasFilm?: boolean
  children: ReactNode
}

/**
 * A banner that flies across the top of the screen. A swipe up closes it. Taps near its end go through to the button
 * for leaving the room, which it covers.
 */
export function FlyingBanner({ onTap, close, duration = DURATION, hasFilm = true, children }: FlyingProps) {
  const start = useRef(0)
  const [hasBegun, begin] = useReducer(() => true, !hasFilm)
  useEffect(() => {
    const timer = setTimeout(begin, MAX_WAIT)
    return () => clearTimeout(timer)
  }, [])
  const down = ({ clientY }: { clientY: number }) => {
    start.current = clientY
  }
  const move = ({ clientY, buttons }: { clientY: number; buttons: number }) => {
    if (buttons && clientY < start.current - TAP_SLOP) close()
  }
  return (
    <div className="pointer-events-none mt-14 pt-safe text-white">
      <VomoSlide path={path} duration={duration} onComplete={close} isWaiting={!hasBegun} className="h-100 w-351">
        <button className="size-full" onClick={onTap} {...oneFinger(down, move, () => {})}>
          <OnFilmStartContext value={begin}>{children}</OnFilmStartContext>
          <span className="pointer-events-auto absolute inset-y-22 start-8 end-34 touch-none" />
        </button>
      </VomoSlide>
    </div>
  )
}

/** A flying banner on the room page. It closes when the user leaves the room or opens another page. */
export function GiftBarrageAnimation({ roomId, ...banner }: FlyingProps & { roomId: string }) {
  const room = useWatch(roomManagerProvider())
  const isHere = useWatch(router, isRoomOnScreen) && room?.roomId === roomId
  const { close } = banner
  useEffect(() => {
    if (!isHere) close()
  }, [isHere, close])
  return isHere && <FlyingBanner {...banner} />
}
