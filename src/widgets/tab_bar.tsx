import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { scrollBehavior } from '#/utils/motion'

interface Props {
  tabs: readonly ReactNode[]
  /** Index of the selected tab; -1 for none. */
  index: number
  onIndexChange: (index: number) => void
  className?: string
  /** Classes of a tab: `px-12 text-white/45 sp-13 aria-selected:text-gold`. */
  tabClassName: string
  /**
   * Classes of the mark that shows the selected tab: `h-3 w-15 rounded-full bg-gold` is a line at its bottom. With
   * `size-full`, the mark is the background of the tab.
   */
  mark?: string
}

/** Row of tabs, mostly above a `TabPager`. It scrolls if there isn't enough room. */
export function TabBar({ tabs, index, onIndexChange, className = '', tabClassName, mark }: Props) {
  const bar = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const { current: box } = bar
    if (index < 0) return
    const observer = new ResizeObserver(() => {
      const [place, tab] = [box!.lastElementChild as HTMLElement, box!.children[index] as HTMLElement]
      Object.assign(place.style, { left: `${tab.offsetLeft}px`, width: `${tab.offsetWidth}px` })
      box!.scrollTo({ left: tab.offsetLeft - (box!.clientWidth - tab.offsetWidth) / 2, behavior: scrollBehavior() })
    })
    for (const tab of box!.querySelectorAll('button')) observer.observe(tab)
    return () => observer.disconnect()
  }, [index])
  return (
    <div
      ref={bar}
      role="tablist"
      className={`relative isolate flex shrink-0 items-center overflow-x-auto ${className}`}
    >
      {tabs.map((tab, i) => (
        <button
          key={i}
          role="tab"
          aria-selected={i === index}
          className={`shrink-0 whitespace-nowrap transition-[color,font-size] duration-150 ${tabClassName}`}
          onClick={() => onIndexChange(i)}
        >
          {tab}
        </button>
      ))}
      <i className="pointer-events-none absolute inset-y-0 -z-1 flex items-end justify-center transition-[left,width] duration-200">
        {mark && index >= 0 && <i className={mark} />}
      </i>
    </div>
  )
}
