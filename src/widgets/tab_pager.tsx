import { Children, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { smooth } from '#/utils/motion'

interface Props {
  /** The page on the screen. */
  index: number
  /** Tells the page that a finger has drawn more than half into view. */
  onIndexChange: (index: number) => void
  /** Whether a finger can move the pages. Without it they change at once. */
  canSwipe?: boolean
  /** The pages. Each is built when it first comes into view, and kept. */
  children: ReactNode
}

const stepOf = (box: HTMLElement) => box.clientWidth * (getComputedStyle(box).direction === 'rtl' ? -1 : 1)

/** Pages side by side, over the height that their parent gives them. The tabs above them are the caller's. */
export function TabPager({ index, onIndexChange, canSwipe = true, children }: Props) {
  const box = useRef<HTMLDivElement>(null)
  const [seen, setSeen] = useState([index])
  const see = (...pages: number[]) => {
    if (!pages.every((page) => seen.includes(page))) setSeen([...new Set([...seen, ...pages])])
  }
  see(index)

  /** Where the pages stand, or are on their way to. */
  const place = useRef(index)
  /** Until a finger or a wheel moves them. Where the browser scrolls them to show something, they come back. */
  const isHeld = useRef(true)
  useLayoutEffect(() => {
    box.current!.scrollLeft = place.current * stepOf(box.current!)
  }, [])
  useEffect(() => {
    const way = Math.abs(index - place.current)
    if (!way) return
    place.current = index
    isHeld.current = true
    box.current!.scrollTo({
      left: index * stepOf(box.current!),
      behavior: canSwipe && way === 1 ? smooth() : 'instant',
    })
  }, [index])

  const follow = () => {
    if (isHeld.current || !box.current) return // it may scroll for the last time as it goes
    const position = box.current.scrollLeft / stepOf(box.current)
    see(Math.floor(position), Math.ceil(position))
    const nearest = Math.round(position)
    if (nearest === place.current) return
    place.current = nearest
    onIndexChange(nearest)
  }
  /** A glide that a finger has begun goes on after a tab was tapped. */
  const settle = () => {
    if (!isHeld.current || !box.current) return
    const left = place.current * stepOf(box.current)
    if (Math.abs(box.current.scrollLeft - left) > 1) box.current.scrollTo({ left })
  }

  return (
    <div
      ref={box}
      className={`flex min-h-0 grow self-stretch snap-x snap-mandatory ${canSwipe ? 'overflow-x-auto' : 'overflow-x-hidden'}`}
      onScroll={follow}
      onScrollEnd={settle}
      onWheel={() => {
        isHeld.current = false
      }}
      onPointerDown={() => {
        isHeld.current = false
      }}
    >
      {Children.toArray(children).map((page, i) => (
        <div
          key={(page as { key: string }).key}
          role="tabpanel"
          inert={i !== index}
          className="flex size-full shrink-0 snap-start snap-always flex-col overflow-clip inert:[content-visibility:auto]"
        >
          {seen.includes(i) && <Boundary>{page}</Boundary>}
        </div>
      ))}
    </div>
  )
}
