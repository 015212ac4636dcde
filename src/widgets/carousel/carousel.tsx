import {
  Children,
  isValidElement,
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { Boundary } from '#/overlay/boundary'
import { useAfterPaint } from '#/utils/after_paint'
import { isMotionReduced } from '#/utils/motion'
import { watchVisibility } from '#/utils/watch_visibility'
import { oneFinger, TAP_SLOP } from '#/widgets/one_finger'

interface Props {
  /** Index of the slide to show first. If it changes later, the carousel moves to that slide. */
  index?: number
  onIndexChange?: (index: number) => void
  /** Time between automatic moves, in milliseconds. They pause while the carousel is touched or off the screen. */
  autoplay?: number | undefined
  /** Duration of the animation from one slide to the next, in milliseconds. */
  duration?: number
  isVertical?: boolean
  /** Shrinks the slides to 80 % of the width, so that the neighbours are partly visible at both sides. */
  showsNeighbours?: boolean
  /** The slides. Each renders when it becomes the current one or a neighbour of it, and then stays mounted. */
  children: ReactNode
}

const [here, around] = [[0], [0, -1, 1]]

/**
 * Endless carousel, as large as its parent. A single slide doesn't move. When slides are added or removed, the current
 * one stays on the screen. It is recognised by its `key`.
 */
export function Carousel({
  index = 0,
  onIndexChange,
  autoplay,
  duration = 500,
  isVertical = false,
  showsNeighbours = false,
  children,
}: Props) {
  const given = Children.toArray(children)
  const keys = given.map((slide) => (isValidElement(slide) ? slide.key : null))
  const slides = showsNeighbours && given.length === 2 ? [...given, ...given] : given
  const count = slides.length
  const indexOf = (position: number) => ((Math.round(position) % given.length || 0) + given.length) % given.length

  const box = useRef<HTMLDivElement>(null)
  /** Position, counted in slides. It isn't reset after the last one: with 3 slides, the second round starts at 3. */
  const position = useRef(index)
  const move = useRef<{ from: number; animation?: Animation | undefined }>({ from: index })
  const finger = useRef<{
    x: number
    y: number
    slide: number
    from: number
    time: number
    isDragging?: boolean
  } | null>(null)
  const wasDragged = useRef(false)
  const [current, setCurrent] = useState(index)
  const seen = useRef<string | null>(null)
  const ways = useAfterPaint(around, here)
  const near = ways.map((way) => (current + way + count) % count)
  const [built, setBuilt] = useState(near)
  if (!near.every((slide) => built.includes(slide))) setBuilt([...new Set([...built, ...near])])
  const [isHeld, setHeld] = useState(false)
  const [isSeen, setSeen] = useState(false)

  /**
   * Returns 1 if the next slide is to the right or below, and -1 if it is to the left, as in right-to-left languages.
   */
  const signOf = () => (!isVertical && getComputedStyle(box.current!).direction === 'rtl' ? -1 : 1)

  /** Shows the slide at a position: at once, or with an animation if `milliseconds` isn't 0. */
  const moveTo = (to: number, milliseconds = 0) => {
    const from = position.current
    position.current = to
    const sign = signOf()
    const animations = Array.from(box.current!.children as HTMLCollectionOf<HTMLElement>, (slide, i) => {
      // The slides repeat endlessly. This is the repetition of the slide that is closest to the middle of the move.
      const place = i + count * Math.round(((from + to) / 2 - i) / count)
      const styles = [from, to].map((position) => {
        // Neighbours are smaller, so they move closer to the current slide.
        const way = `${(place - position) * sign * (showsNeighbours ? 87.5 : 100)}%`
        const scale = showsNeighbours ? 1 - 0.25 * Math.min(1, Math.abs(place - position)) : 1
        return { translate: isVertical ? `0 ${way}` : way, scale: `${scale}` }
      })
      Object.assign(slide.style, styles[1])
      // Slides that stay out of view aren't animated: the browser would repaint the page for them on every frame.
      const isSeen = [from, to].some((position) => Math.abs(place - position) < (showsNeighbours ? 2 : 1))
      return milliseconds && isSeen ? slide.animate(styles, { duration: milliseconds, easing: 'ease' }) : undefined
    })
    move.current = { from, animation: animations.find(Boolean) }
  }
  const setCurrentSlide = (slide: number) => {
    if (slide === current) return
    setCurrent(slide)
    onIndexChange?.(slide)
  }
  const go = (to: number, isFar = false) => {
    moveTo(to, isFar || isMotionReduced() ? 0 : duration)
    setCurrentSlide(indexOf(to))
  }
  /** Stops a running move at its current position. */
  const halt = () => {
    const { from, animation } = move.current
    const progress = animation?.effect?.getComputedTiming().progress ?? 1
    for (const slide of box.current!.children) for (const motion of slide.getAnimations()) motion.cancel()
    position.current = from + (position.current - from) * progress
    moveTo(position.current)
  }

  useLayoutEffect(() => {
    const place = keys.indexOf(seen.current)
    position.current = place < 0 ? Math.max(0, Math.min(current, given.length - 1)) : place
    moveTo(position.current)
    if (count) setCurrentSlide(position.current)
  }, [keys.join()])
  useLayoutEffect(() => {
    seen.current = keys[current] ?? null
  })
  useEffect(() => {
    const way = index - indexOf(position.current)
    if (way) go(position.current + way, Math.abs(way) > 1)
  }, [index])
  useEffect(() => watchVisibility(box.current!, setSeen), [])
  useEffect(() => {
    if (!autoplay || isHeld || !isSeen || count < 2) return
    const timer = setTimeout(() => box.current && go(position.current + 1), autoplay) // null while the page unmounts
    return () => clearTimeout(timer)
  }, [autoplay, isHeld, isSeen, count, current])

  const down = ({ clientX: x, clientY: y, timeStamp: time }: PointerEvent) => {
    if (count < 2) return
    const slide = Math.round(position.current)
    halt()
    finger.current = { x, y, slide, from: position.current, time }
    setHeld(true)
  }
  const drag = ({ clientX, clientY, pointerId }: PointerEvent) => {
    const { current } = finger
    if (!current) return
    const [way, length] = isVertical
      ? [clientY - current.y, box.current!.clientHeight]
      : [clientX - current.x, box.current!.firstElementChild!.clientWidth]
    if (!current.isDragging && Math.abs(way) < TAP_SLOP) return
    current.isDragging = true
    box.current!.setPointerCapture(pointerId)
    moveTo(current.from - (way / length) * signOf())
  }
  const up = ({ timeStamp }: PointerEvent) => {
    const { current } = finger
    if (!current) return
    wasDragged.current = !!current.isDragging
    finger.current = null
    setHeld(false)
    const way = position.current - current.from
    const isEnough = Math.abs(way) > (timeStamp - current.time < 250 ? 0.05 : 0.3)
    go(isEnough ? current.slide + Math.sign(way) : current.slide)
  }

  const swipe = useRef(0)
  useEffect(() => {
    /** Moves by one slide per two-finger swipe on a trackpad. Events less than 150 ms apart belong to one swipe. */
    const turn = (event: WheelEvent) => {
      if (count < 2 || isVertical || Math.abs(event.deltaX) <= Math.abs(event.deltaY)) return
      event.preventDefault() // else the page behind would scroll, too
      const isNew = event.timeStamp - swipe.current > 150
      swipe.current = event.timeStamp
      if (isNew) go(Math.round(position.current) + Math.sign(event.deltaX) * signOf())
    }
    const { current } = box
    current!.addEventListener('wheel', turn, { passive: false })
    return () => current!.removeEventListener('wheel', turn)
  })

  const press = ({ key }: KeyboardEvent) => {
    const way =
      key === (isVertical ? 'ArrowDown' : 'ArrowRight') ? 1 : key === (isVertical ? 'ArrowUp' : 'ArrowLeft') ? -1 : 0
    if (!way || count < 2) return
    // The current slide becomes inert and loses the focus, so the carousel takes it.
    box.current!.focus()
    go(Math.round(position.current) + way * signOf())
  }

  return (
    <div
      ref={box}
      role="group"
      aria-label={`${current + 1} / ${given.length}`}
      tabIndex={count > 1 ? 0 : undefined}
      onKeyDown={press}
      onClick={(event) => wasDragged.current && event.stopPropagation()} // a swipe isn't a tap for parent elements
      className={`relative size-full overflow-clip ${isVertical ? 'touch-pan-x' : 'touch-pan-y'}`}
      {...oneFinger(down, drag, up)}
    >
      {slides.map((slide, i) => (
        <div
          key={`${keys[i % given.length]}${i < given.length}`}
          inert={i % given.length !== current}
          aria-hidden={i % given.length !== current}
          className={`absolute inset-0 mx-auto ${showsNeighbours ? 'w-4/5' : ''}`}
        >
          {built.includes(i) && <Boundary>{slide}</Boundary>}
        </div>
      ))}
    </div>
  )
}
