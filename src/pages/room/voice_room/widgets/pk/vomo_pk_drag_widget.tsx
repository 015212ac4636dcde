import { type PointerEvent, type ReactNode, useRef, useState } from 'react'
import { GlobalTextDecoration } from '../../../../../utils/global_text_decoration'
import { oneFinger } from '../../../../../widgets/one_finger'

interface Props {
  label: string
  onTap: () => void
  children: ReactNode
}

/** Pixels that a finger moves before that counts. */
const SLOP = 8

/** Something small over the room that a finger moves. Let go, it returns to an edge. */
export function VomoPKDragWidget({ label, onTap, children }: Props) {
  /** How far it is from where it rests at first, in pixels. */
  const [place, setPlace] = useState({ x: 0, y: 0 })
  const grip = useRef<{ x: number; y: number; isMoved: boolean } | undefined>(undefined)

  const down = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent<HTMLElement>) => {
    grip.current = { x: clientX - place.x, y: clientY - place.y, isMoved: false }
    currentTarget.setPointerCapture(pointerId)
  }
  const move = ({ clientX, clientY }: PointerEvent) => {
    const { current: start } = grip
    if (!start) return
    const [x, y] = [clientX - start.x, clientY - start.y]
    start.isMoved ||= Math.hypot(x - place.x, y - place.y) > SLOP
    if (start.isMoved) setPlace({ x, y })
  }
  const up = ({ currentTarget: box }: PointerEvent<HTMLElement>) => {
    if (grip.current?.isMoved) setPlace(settle(box, place))
  }
  return (
    <button
      aria-label={label}
      className="pointer-events-auto absolute end-16 bottom-208 isolate touch-none transition-[translate] duration-80 ease-linear"
      style={{ translate: `${place.x}px ${place.y}px` }}
      onClick={() => grip.current?.isMoved || onTap()}
      {...oneFinger(down, move, up)}
    >
      {children}
    </button>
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
  return { x: isAtStart ? (isRightToLeft ? toStart : -toStart) : 0, y: Math.min(lowest, Math.max(highest, y)) }
}
