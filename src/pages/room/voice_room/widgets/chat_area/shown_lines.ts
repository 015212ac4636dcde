import { startTransition, useEffect, useRef, useState } from 'react'

/** Lines that are drawn at first, and then more of them together until they fill the chat. */
const SOME = 5

/** Which lines of a chat are drawn: the newest `count`. */
export interface ShownLines<L> {
  /** All of them, newest first. */
  readonly lines: readonly L[]
  readonly count: number
  /** How many fill the chat. */
  readonly fitting: number
  /** The user has scrolled up. */
  readonly isReading: boolean
}

export const firstLines = <L>(lines: readonly L[]): ShownLines<L> => ({
  lines,
  count: SOME,
  fitting: SOME,
  isReading: false,
})

/**
 * Lines that were drawn stay where somebody reads them, and else for a while, for whoever begins to scroll.
 * Of a flood, only those are drawn that fit.
 */
export function withNews<L>(shown: ShownLines<L>, lines: readonly L[]): ShownLines<L> {
  const news = lines.indexOf(shown.lines[0]!)
  const isFlood = news < 0 || news >= shown.fitting
  if (shown.isReading) return { ...shown, lines, count: shown.count + Math.max(0, news) }
  return calm({ ...shown, lines, count: isFlood ? 0 : shown.count + news })
}

export const whileReading = <L>(shown: ShownLines<L>, isReading: boolean): ShownLines<L> =>
  isReading === shown.isReading ? shown : isReading ? { ...shown, isReading } : calm({ ...shown, isReading })

/** The rows are so many, and the chat is full without the first `above` of them; with -1 it isn't. */
export function withPlace<L>(shown: ShownLines<L>, rows: number, above: number): ShownLines<L> {
  const fitting = above >= 0 ? rows - above : rows < shown.fitting ? shown.fitting : rows + SOME
  return fitting === shown.fitting ? shown : calm({ ...shown, fitting })
}

const withMore = <L>(shown: ShownLines<L>): ShownLines<L> => ({ ...shown, count: shown.count + SOME })

const calm = <L>(shown: ShownLines<L>): ShownLines<L> => ({
  ...shown,
  count: Math.max(shown.fitting, Math.min(shown.count, 2 * shown.fitting)),
})

/** The lines to draw, newest first, each an element in one that gets `log` and stands alone in its scroller. */
export function useShownLines<L>(lines: readonly L[]) {
  const [state, setShown] = useState(() => firstLines(lines))
  const shown = lines === state.lines ? state : withNews(state, lines)
  if (shown !== state) setShown(shown)
  const { count, fitting, isReading } = shown

  const hasMore = isReading && count < lines.length
  useEffect(() => {
    if (!hasMore) return
    const frame = requestAnimationFrame(() => startTransition(() => setShown(withMore)))
    return () => cancelAnimationFrame(frame)
  }, [hasMore, count])

  const log = useRef<HTMLDivElement>(null)
  // Measured again after each portion: lines that show nothing don't change the size.
  useEffect(() => {
    if (isReading) return
    const rows = log.current!
    const box = rows.parentElement!
    const measure = () => {
      const { top, height } = box.getBoundingClientRect()
      const above = Array.from(rows.children).findLastIndex((row) => row.getBoundingClientRect().top <= top)
      if (height) setShown((shown) => withPlace(shown, rows.childElementCount, above))
    }
    const observer = new ResizeObserver(measure)
    observer.observe(rows)
    observer.observe(box)
    return () => observer.disconnect()
  }, [isReading, fitting])

  return {
    shown: lines.slice(0, count),
    log,
    setReading: (isReading: boolean) => setShown((shown) => whileReading(shown, isReading)),
  }
}
