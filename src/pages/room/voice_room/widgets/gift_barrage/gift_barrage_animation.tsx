import { type ComponentProps, createContext, type ReactNode, use, useEffect, useReducer, useRef } from 'react'
import { type Station, VomoSlide } from '#/pages/room/voice_room/widgets/gift_effect/vomo_slide'
import { router } from '#/router/app_router'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { useWatch } from '#/state/use_state_object'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Milliseconds. */
const DURATION = 4333
const path: readonly Station[] = [
  [0, '100cqw', 'cubic-bezier(0.33, 0, 0.32, 1)'],
  [666 / DURATION, '0px'],
  [3666 / DURATION, '0px', 'cubic-bezier(0.69, 0, 0.67, 1)'],
  [1, '-100cqw'],
]

/** Milliseconds that a banner waits for the first picture of its ground. */
const PATIENCE = 4000
const BeginContext = createContext(() => {})

/** The film behind the words of a banner, which flies in with it. Until the film is there, they stand on a dark pill. */
export const BannerGround = (props: ComponentProps<typeof VomoEffectPlayer>) => (
  <VomoEffectPlayer loop {...props} onStart={use(BeginContext)}>
    <i className="absolute inset-x-8 inset-y-22 rounded-full bg-black/70" />
  </VomoEffectPlayer>
)

interface FlyingProps {
  onTap: () => void
  close: () => void
  /** In milliseconds. */
  duration?: number
  /** Whether it has a `BannerGround`, and waits for that. */
  hasFilm?: boolean
  children: ReactNode
}

/** A banner that crosses the top of the screen. A swipe upwards sends it away. Where a room has its way out, touches pass. */
export function FlyingBanner({ onTap, close, duration = DURATION, hasFilm = true, children }: FlyingProps) {
  const start = useRef(0)
  const [hasBegun, begin] = useReducer(() => true, !hasFilm)
  useEffect(() => {
    const timer = setTimeout(begin, PATIENCE)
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
      <VomoSlide path={path} duration={duration} onComplete={close} isHeld={!hasBegun} className="h-100 w-351">
        <button className="size-full" onClick={onTap} {...oneFinger(down, move, () => {})}>
          <BeginContext value={begin}>{children}</BeginContext>
          <span className="pointer-events-auto absolute inset-y-22 start-8 end-34 touch-none" />
        </button>
      </VomoSlide>
    </div>
  )
}

/** One that is shown in a room, as long as the user sees that. */
export function GiftBarrageAnimation({ roomId, ...banner }: FlyingProps & { roomId: string }) {
  const room = useWatch(roomManagerProvider())
  const isHere = useWatch(router, isRoomOnScreen) && room?.roomId === roomId
  const { close } = banner
  useEffect(() => {
    if (!isHere) close()
  }, [isHere, close])
  return isHere && <FlyingBanner {...banner} />
}
