import { type Dispatch, type PointerEvent, type SetStateAction, useRef } from 'react'
import type { VoiceRoomController } from '#/services/room_manager/voice_room_controller'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'
import { VomoRoomButton } from './vomo_room_button'

const safe = 'env(safe-area-inset-bottom, 0px)'
const right = 'calc(100% - 88 * var(--w))'
const start = { left: right, bottom: `calc(150 * var(--w) + ${safe})` }

export type Place = typeof start | undefined

interface Props {
  room: VoiceRoomController
  /**
   * Position to which the user has dragged the button, or undefined if they haven't. It then has its default position.
   */
  place: Place
  setPlace: Dispatch<SetStateAction<Place>>
}

/** `VomoRoomButton` that the user can drag. When they let go, it moves to the nearer side of the screen. */
export function FloatingRoomButton({ room, place = start, setPlace }: Props) {
  /** Positions of the finger and the button when the touch began. */
  const grip = useRef<{ x: number; y: number; left: number; bottom: number; isDragging?: boolean } | null>(null)

  const down = ({ clientX: x, clientY: y, currentTarget }: PointerEvent) => {
    const { left, bottom } = getComputedStyle(currentTarget)
    grip.current = { x, y, left: Number.parseFloat(left), bottom: Number.parseFloat(bottom) }
  }
  const move = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent) => {
    const { current } = grip
    if (!current) return
    const [x, y] = [clientX - current.x, clientY - current.y]
    if (!current.isDragging && Math.hypot(x, y) < TAP_SLOP) return
    current.isDragging = true
    currentTarget.setPointerCapture(pointerId)
    setPlace({ left: `${current.left + x}px`, bottom: `${current.bottom - y}px` })
  }
  const up = ({ clientX, currentTarget }: PointerEvent<HTMLElement>) => {
    const { current } = grip
    grip.current = null
    if (!current?.isDragging) return
    const centre = current.left + clientX - current.x + currentTarget.clientWidth / 2
    setPlace(({ bottom } = start) => ({
      left: centre <= currentTarget.parentElement!.clientWidth / 2 ? 'calc(8 * var(--w))' : right,
      bottom: `clamp(190 * var(--w) + ${safe}, ${bottom}, 100% - 168 * var(--w) - 56px)`,
    }))
  }

  return (
    <div
      className="pointer-events-auto absolute touch-none transition-[left,bottom] duration-80 ease-linear"
      style={place}
      {...oneFinger(down, move, up)}
    >
      <VomoRoomButton room={room} />
    </div>
  )
}
