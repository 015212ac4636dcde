import { type PointerEvent, type ReactNode, useRef } from 'react'
import { clamp } from '#/utils/numbers'
import { oneFinger } from '#/widgets/one_finger'

interface Props {
  /** Classes for the height and the background. */
  className: string
  /** Called when the user has pulled the panel down far or fast enough to close it. This must then close the sheet. */
  onPanelClosed: () => void
  children: ReactNode
}

/** Distance that a finger must move before the panel follows it, in pixels. */
const SLOP = 18
/**
 * Speed of a fast pull, in pixels per second. After a fast pull downwards, the panel closes. After a slower one, it
 * closes only if it has moved by half its height.
 */
const FLING = 365

/**
 * Panel of a sheet that the user can pull down to close it. If the content can scroll, the finger scrolls it instead.
 */
export function VomoSlidingUpWidget({ className, onPanelClosed, children }: Props) {
  const panel = useRef<HTMLDivElement>(null)
  const drag = useRef<{ dragged: number; offset: number; trace: { x: number; y: number; time: number }[] }>(null)

  const place = (offset: number, duration: string) =>
    Object.assign(panel.current!.style, { translate: `0 ${offset}px`, transitionDuration: duration })

  const down = ({ target, clientX: x, clientY: y, timeStamp: time }: PointerEvent) => {
    // In a text field, the same movement selects text.
    if (target instanceof HTMLTextAreaElement) return
    drag.current = { dragged: 0, offset: 0, trace: [{ x, y, time }] }
  }
  const move = ({ clientX: x, clientY: y, timeStamp: time, pointerId }: PointerEvent) => {
    if (!drag.current) return
    const { trace } = drag.current
    const last = trace.at(-1)!
    const [dx, dy] = [x - last.x, y - last.y]
    trace.push({ x, y, time })
    drag.current.dragged += Math.hypot(dx, dy) * Math.sign(dy)
    if (Math.abs(drag.current.dragged) <= SLOP || Math.abs(dy) <= Math.abs(dx)) return
    panel.current!.setPointerCapture(pointerId)
    const height = panel.current!.offsetHeight
    drag.current.offset = clamp(drag.current.offset + dy, 0, height)
    // The browser may still start to scroll the content after the first move, so the panel waits for the second one.
    if (trace.length > 2) place(drag.current.offset, '0s')
  }
  const up = ({ timeStamp }: PointerEvent) => {
    if (!drag.current) return
    const { offset, trace } = drag.current
    drag.current = null
    if (!offset) return
    const recent = trace.filter(({ time }) => timeStamp - time < 100)
    const [from, to] = [recent[0], recent.at(-1)]
    const speed = from && to && to !== from ? ((to.y - from.y) / (to.time - from.time)) * 1000 : 0
    const closes = Math.abs(speed) >= FLING ? speed > 0 : offset >= panel.current!.offsetHeight / 2
    if (closes) onPanelClosed()
    else place(0, '')
  }
  /** Moves the panel back. Called when the browser starts to scroll the content, or when a mouse leaves the panel. */
  const cancel = () => {
    if (drag.current?.offset) place(0, '')
    drag.current = null
  }

  return (
    <div
      ref={panel}
      className={`w-full touch-none transition-[translate,height] duration-250 ease-out ${className}`}
      {...oneFinger(down, move, up, cancel)}
    >
      {children}
    </div>
  )
}
