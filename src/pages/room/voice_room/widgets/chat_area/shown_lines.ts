import { startTransition, useEffect, useRef, useState } from 'react'

/** Number of lines that are drawn at first, and of those added at a time until the chat is full. */
const PORTION = 5

/** Drawing state of a long chat: only the newest `count` lines are in the page. */
export interface ShownLines<L> {
  /** All lines of the chat, newest first. */
  readonly lines: readonly L[]
  readonly count: number
  /** Number of lines that fill the visible area. An estimate until the first measurement. */
  readonly fitting: number
  /** True while the user has scrolled up to read older lines. */
  readonly isReading: boolean
}

export const initialLines = <L>(lines: readonly L[]): ShownLines<L> => ({
  lines,
  count: PORTION,
  fitting: PORTION,
  isReading: false,
})

/**
 * Adds new lines. While the user reads older ones, all drawn lines stay drawn. Otherwise only up to twice as many as
 * fit are drawn, and after a flood of new lines only as many as fit.
 */
export function withNewLines<L>(shown: ShownLines<L>, lines: readonly L[]): ShownLines<L> {
  const news = lines.indexOf(shown.lines[0]!)
  const isFlood = news < 0 || news >= shown.fitting
  if (shown.isReading) return { ...shown, lines, count: shown.count + Math.max(0, news) }
  return withLimitedCount({ ...shown, lines, count: isFlood ? 0 : shown.count + news })
}

export const withReading = <L>(shown: ShownLines<L>, isReading: boolean): ShownLines<L> =>
  isReading === shown.isReading
    ? shown
    : isReading
      ? { ...shown, isReading }
      : withLimitedCount({ ...shown, isReading })

/**
 * Updates `fitting` after the drawn lines have been measured. `rows` of them are drawn, and the oldest `above` are out
 * of sight. If `above` is -1, the lines don't fill the chat yet, so more are drawn.
 */
export function withMeasurement<L>(shown: ShownLines<L>, rows: number, above: number): ShownLines<L> {
  const fitting = above >= 0 ? rows - above : rows < shown.fitting ? shown.fitting : rows + PORTION
  return fitting === shown.fitting ? shown : withLimitedCount({ ...shown, fitting })
}

const withMore = <L>(shown: ShownLines<L>): ShownLines<L> => ({ ...shown, count: shown.count + PORTION })

const withLimitedCount = <L>(shown: ShownLines<L>): ShownLines<L> => ({
  ...shown,
  count: Math.max(shown.fitting, Math.min(shown.count, 2 * shown.fitting)),
})

/**
 * Draws only the newest lines of a long chat, and adds older ones while the user has scrolled up. Returns the lines to
 * draw, newest first. The element with the ref `log` must contain their rows, and be the only child of the scrolling
 * element.
 */
export function useShownLines<L>(lines: readonly L[]) {
  const [state, setShown] = useState(() => initialLines(lines))
  const shown = lines === state.lines ? state : withNewLines(state, lines)
  if (shown !== state) setShown(shown)
  const { count, fitting, isReading } = shown

  const hasMore = isReading && count < lines.length
  useEffect(() => {
    if (!hasMore) return
    const frame = requestAnimationFrame(() => startTransition(() => setShown(withMore)))
    return () => cancelAnimationFrame(frame)
  }, [hasMore, count])

  const log = useRef<HTMLDivElement>(null)
  // Also runs when `fitting` changes. Lines that render nothing don't change the size, so the observer would miss them.
  useEffect(() => {
    if (isReading) return
    const rows = log.current!
    const box = rows.parentElement!
    const measure = () => {
      const { top, height } = box.getBoundingClientRect()
      const above = Array.from(rows.children).findLastIndex((row) => row.getBoundingClientRect().top <= top)
      if (height) setShown((shown) => withMeasurement(shown, rows.childElementCount, above))
    }
    const observer = new ResizeObserver(measure)
    observer.observe(rows)
    observer.observe(box)
    return () => observer.disconnect()
  }, [isReading, fitting])

  return {
    shown: lines.slice(0, count),
    log,
    setReading: (isReading: boolean) => setShown((shown) => withReading(shown, isReading)),
  }
}
