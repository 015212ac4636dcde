import { Children, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { scrollBehavior } from '#/utils/motion'

interface Props {
  /** Index of the page to show. If it changes, the pages scroll there. */
  index: number
  /**
   * Called during a swipe, as soon as more than half of another page is visible. The parent must pass the new value
   * back as `index`.
   */
  onIndexChange: (index: number) => void
  /** True if the user can swipe the pages. Otherwise, they change without an animation. */
  canSwipe?: boolean
  /** The pages. Each renders when it first comes into view, and then stays mounted. */
  children: ReactNode
}

const stepOf = (box: HTMLElement) => box.clientWidth * (getComputedStyle(box).direction === 'rtl' ? -1 : 1)

/** Pages side by side, as tall as their parent allows. It has no tabs: put a `TabBar` above it. */
export function TabPager({ index, onIndexChange, canSwipe = true, children }: Props) {
  const box = useRef<HTMLDivElement>(null)
  const [seen, setSeen] = useState([index])
  const see = (...pages: number[]) => {
    if (!pages.every((page) => seen.includes(page))) setSeen([...new Set([...seen, ...pages])])
  }
  see(index)

  /** Index of the page that is shown, or to which the pages are scrolling. */
  const place = useRef(index)
  /**
   * False after the user has touched the pages, until they choose another tab. While it is true, `settle` scrolls back
   * if the browser moves the pages, for example to show a focused element.
   */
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
      behavior: canSwipe && way === 1 ? scrollBehavior() : 'instant',
    })
  }, [index])

  const follow = () => {
    if (isHeld.current || !box.current) return // the last scroll event may come after unmounting
    const position = box.current.scrollLeft / stepOf(box.current)
    see(Math.floor(position), Math.ceil(position))
    const nearest = Math.round(position)
    if (nearest === place.current) return
    place.current = nearest
    onIndexChange(nearest)
  }
  /**
   * Scrolls back to the selected page after each scroll that the user didn't make, for example if a swipe was still
   * moving the pages when they tapped a tab.
   */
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
