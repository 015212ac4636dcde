import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { clamp } from '#/utils/numbers'
import { showFailure } from '#/utils/report_failure'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'

export interface PullProps {
  /** Runs when the user has pulled the content far enough and lets go. If it rejects, a toast shows the reason. */
  run: () => Promise<unknown>
  /** Name of the action for screen readers. */
  label: string
  /** End at which the content can be pulled. */
  edge: 'top' | 'bottom'
  /** Distance that the finger must move to run the action, in pixels. */
  distance: (scroller: HTMLElement) => number
  /**
   * Limit for how far the content follows the finger, as a multiple of `travel`: 1.5 is one and a half times as far.
   */
  limit: number
  /** Offset of the content while the action runs, as a CSS length. */
  travel: string
  /** Shown behind the content while it is pulled away. The CSS variable `--pull` reaches 1 when `run` would start. */
  indicator: (isRunning: boolean) => ReactNode
  className?: string | undefined
  children: ReactNode
}

const isAtEdge = ({ scrollTop, clientHeight, scrollHeight }: HTMLElement, edge: PullProps['edge']) =>
  edge === 'top' ? scrollTop <= 0 : scrollTop + clientHeight >= scrollHeight - 1

/**
 * Scrolling element with an action, such as a refresh. It runs when the user pulls the content beyond its top or
 * bottom.
 */
export function PullScroller({ run, label, edge, distance, limit, travel, indicator, className, children }: PullProps) {
  const frame = useRef<HTMLDivElement>(null)
  const scroller = useRef<HTMLDivElement>(null)
  const [isRunning, setRunning] = useState(false)
  const [isAway, setAway] = useState(false)
  const finger = useRef<{ x: number; y: number; pull?: number } | null>(null)

  useEffect(() => {
    const element = scroller.current!
    // At the edge, `touch-action` leaves a pull to this component. The browser still handles all other movements.
    const leavePull = () => {
      element.style.touchAction = isAtEdge(element, edge) ? `pan-x ${edge === 'top' ? 'pan-down' : 'pan-up'}` : ''
    }
    const observer = new ResizeObserver(leavePull)
    observer.observe(element)
    observer.observe(element.firstElementChild!)
    element.addEventListener('scroll', leavePull, { passive: true })
    return () => observer.disconnect()
  }, [edge])

  const setPull = (pull: number, milliseconds = 0) => {
    frame.current?.style.setProperty('--pull', `${pull}`)
    frame.current?.style.setProperty('--settle', `${milliseconds}ms`)
  }
  /** Moves the content back to its normal position, and then removes the indicator. A new pull interrupts this. */
  const settle = (milliseconds: number) => {
    setPull(0, milliseconds)
    const moves = scroller.current?.getAnimations() ?? []
    Promise.all(moves.map(({ finished }) => finished)).then(
      () => setAway(false),
      () => {},
    )
  }
  const start = async () => {
    setRunning(true)
    setAway(true)
    setPull(1, 150)
    await run().catch(showFailure)
    setRunning(false)
    settle(100)
  }

  const down = ({ clientX: x, clientY: y }: PointerEvent) => {
    finger.current = !isRunning && isAtEdge(scroller.current!, edge) ? { x, y } : null
  }
  const move = ({ clientX, clientY, pointerId }: PointerEvent) => {
    const { current } = finger
    if (!current) return
    const way = (clientY - current.y) * (edge === 'top' ? 1 : -1)
    if (current.pull === undefined) {
      if (Math.hypot(clientX - current.x, way) < TAP_SLOP) return
      if (way < Math.abs(clientX - current.x)) {
        finger.current = null
        return
      }
      scroller.current!.setPointerCapture(pointerId)
      setAway(true)
    }
    current.pull = clamp(way / distance(scroller.current!), 0, limit)
    setPull(current.pull)
  }
  const up = () => {
    const pull = finger.current?.pull
    finger.current = null
    if (pull === undefined) return
    if (pull < 1) settle(300)
    else void start()
  }

  return (
    <div ref={frame} className="relative flex min-h-0 grow flex-col overflow-clip" style={{ '--travel': travel }}>
      {isAway && indicator(isRunning)}
      <div
        ref={scroller}
        className="min-h-0 grow translate-y-[calc(var(--pull,0)*var(--travel))] overflow-y-auto overscroll-y-contain transition-[translate] duration-(--settle)"
        {...oneFinger(down, move, up)}
      >
        <div className={`relative flex min-h-full flex-col ${className ?? ''}`}>
          {/* `start-1` keeps this hidden button inside the page. If it were outside, focusing it would scroll a
              `TabPager` around it. */}
          <button className="sr-only start-1" disabled={isRunning} onClick={start}>
            {label}
          </button>
          {children}
        </div>
      </div>
    </div>
  )
}
