import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'

interface Props {
  /** Speed in pixels per second. */
  speed?: number
  className?: string
  children: ReactNode
}

/**
 * Line of text that moves if it is too long for its box. If the user prefers reduced motion, they can scroll it
 * instead.
 */
export function VomoMarqueeTextWidget({ speed = 30, className = '', children }: Props) {
  const line = useRef<HTMLSpanElement>(null)
  /** Width of the text in pixels if it is too long for its box, otherwise 0. */
  const [width, setWidth] = useState(0)
  useLayoutEffect(() => {
    const { current: text } = line
    const observer = new ResizeObserver(() => {
      const { scrollWidth } = text!
      setWidth(scrollWidth > text!.parentElement!.clientWidth ? scrollWidth : 0)
    })
    observer.observe(text!)
    observer.observe(text!.parentElement!)
    return () => observer.disconnect()
  }, [])
  const run = `shrink-0 ${width ? 'animate-marquee rtl:animate-marquee-rtl' : ''}`
  const style = { animationDuration: `${(width + 16) / speed}s` }
  return (
    <div className={`flex gap-[16px] overflow-clip whitespace-nowrap motion-reduce:overflow-x-auto ${className}`}>
      <span ref={line} className={run} style={style}>
        {children}
      </span>
      {width > 0 && (
        <span aria-hidden className={`${run} motion-reduce:hidden`} style={style}>
          {children}
        </span>
      )}
    </div>
  )
}
