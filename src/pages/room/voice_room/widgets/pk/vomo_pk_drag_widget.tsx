import { type PointerEvent, type ReactNode, useRef, useState } from 'react'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { clamp } from '#/utils/numbers'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'

interface Props {
  label: string
  onTap: () => void
  children: ReactNode
}

/** Something small over the room that a finger moves. Let go, it returns to an edge. */
export function VomoPKDragWidget({ label, onTap, children }: Props) {
  /** How far it is from where it rests at first, in pixels. */
  const [place, setPlace] = useState({ x: 0, y: 0 })
  /** Where the finger would have touched it there. */
  const grip = useRef<{ x: number; y: number; isDragging?: boolean } | null>(null)

  const down = ({ clientX, clientY }: PointerEvent) => {
    grip.current = { x: clientX - place.x, y: clientY - place.y }
  }
  const move = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent) => {
    const { current } = grip
    if (!current) return
    const [x, y] = [clientX - current.x, clientY - current.y]
    if (!current.isDragging && Math.hypot(x - place.x, y - place.y) < TAP_SLOP) return
    current.isDragging = true
    currentTarget.setPointerCapture(pointerId) // so that the button isn't tapped
    setPlace({ x, y })
  }
  const up = ({ currentTarget }: PointerEvent<HTMLElement>) => {
    if (grip.current?.isDragging) setPlace(settle(currentTarget, place))
    grip.current = null
  }
  return (
    <div
      className="absolute end-16 bottom-208 touch-none pt-safe pb-safe transition-[translate] duration-80 ease-linear"
      style={{ translate: `${place.x}px ${place.y}px` }}
      {...oneFinger(down, move, up)}
    >
      <button aria-label={label} className="pointer-events-auto isolate block" onClick={onTap}>
        {children}
      </button>
    </div>
  )
}

/** Where it stays: at the start edge if it is beyond that, else at the far one, and between the title and the bottom bar. */
function settle(box: HTMLElement, { x, y }: { x: number; y: number }) {
  const room = box.offsetParent as HTMLElement
  const unit = room.clientWidth / 375
  const toStart = room.clientWidth - box.offsetWidth - 32 * unit
  const isRightToLeft = GlobalTextDecoration.isRightToLeft
  const isAtStart = (isRightToLeft ? x : -x) >= toStart
  const [highest, lowest] = [
    88 * unit - box.offsetTop,
    room.clientHeight - 58 * unit - box.offsetHeight - box.offsetTop,
  ]
  return { x: isAtStart ? (isRightToLeft ? toStart : -toStart) : 0, y: clamp(y, highest, lowest) }
}
