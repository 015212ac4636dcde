import { type PointerEvent, type ReactNode, useRef, useState } from 'react'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { clamp } from '#/utils/numbers'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'

interface Props {
  label: string
  onTap: () => void
  children: ReactNode
}

/**
 * A small window over the room that the user can drag. When released, it returns to the edge where it first appeared,
 * unless it was dragged all the way to the opposite edge.
 */
export function VomoPKDragWidget({ label, onTap, children }: Props) {
  /** Distance from the window's initial position, in pixels. */
  const [place, setPlace] = useState({ x: 0, y: 0 })
  /** Pointer position minus `place` at the start of the drag. Null while no finger is down. */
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
    currentTarget.setPointerCapture(pointerId) // keeps the button from being clicked
    setPlace({ x, y })
  }
  const up = ({ currentTarget }: PointerEvent<HTMLElement>) => {
    if (grip.current?.isDragging) setPlace(restingPlace(currentTarget, place))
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

/**
 * Returns the position where the released window comes to rest. Vertically that is between the title and the bottom
 * bar. Horizontally it is the start edge if the window was dragged all the way there, otherwise the end edge.
 */
function restingPlace(box: HTMLElement, { x, y }: { x: number; y: number }) {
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
