import { type PointerEvent, useEffect, useRef, useState } from 'react'
import { lazyPage } from '../../router/lazy_page'
import { roomManagerProvider } from '../../services/room_manager/room_manager'
import { useWatch } from '../../state/use_state_object'
import { oneFinger } from '../one_finger'
import { isInRoomProvider } from './is_in_room'

const VomoRoomButton = lazyPage(async () => (await import('./vomo_room_button')).VomoRoomButton)

const safe = 'env(safe-area-inset-bottom, 0px)'
const right = 'calc(100% - 88 * var(--w))'

/** Floats above the pages while a room runs without its own. It can be dragged, and goes to the nearer side. */
export function VomoRoomButtonLayer() {
  const room = useWatch(roomManagerProvider())
  const isInRoom = useWatch(isInRoomProvider())
  const [place, setPlace] = useState({ left: right, bottom: `calc(150 * var(--w) + ${safe})` })
  useEffect(() => void (room && VomoRoomButton.load().catch(() => {})), [room]) // there may be no network later
  /** Where the finger touched, and where the button stood then. */
  const grip = useRef<{ x: number; y: number; left: number; bottom: number; isDragging?: boolean } | null>(null)

  const down = ({ clientX: x, clientY: y, currentTarget }: PointerEvent) => {
    const { left, bottom } = getComputedStyle(currentTarget)
    grip.current = { x, y, left: Number.parseFloat(left), bottom: Number.parseFloat(bottom) }
  }
  const move = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent) => {
    const { current } = grip
    if (!current) return
    const [x, y] = [clientX - current.x, clientY - current.y]
    if (!current.isDragging && Math.hypot(x, y) < 8) return
    current.isDragging = true
    currentTarget.setPointerCapture(pointerId)
    setPlace({ left: `${current.left + x}px`, bottom: `${current.bottom - y}px` })
  }
  const up = ({ clientX, currentTarget }: PointerEvent<HTMLElement>) => {
    const { current } = grip
    grip.current = null
    if (!current?.isDragging) return
    const centre = current.left + clientX - current.x + currentTarget.clientWidth / 2
    setPlace(({ bottom }) => ({
      left: centre <= currentTarget.parentElement!.clientWidth / 2 ? 'calc(8 * var(--w))' : right,
      bottom: `clamp(190 * var(--w) + ${safe}, ${bottom}, 100% - 168 * var(--w) - 56px)`,
    }))
  }

  return (
    <div className="pointer-events-none absolute inset-0 overflow-clip">
      {room && !isInRoom && (
        <div
          className="pointer-events-auto absolute touch-none transition-[left,bottom] duration-80 ease-linear"
          style={place}
          {...oneFinger(down, move, up)}
        >
          <VomoRoomButton room={room} />
        </div>
      )}
    </div>
  )
}
