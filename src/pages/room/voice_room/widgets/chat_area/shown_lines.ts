import { startTransition, useEffect, useRef, useState } from 'react'

/** Number of lines that are drawn at first. As many are added each time until they fill the chat. */
const PORTION = 5

/** Drawing state of a long chat: only the newest `count` lines are in the page. */
export interface ShownLines<L> {
  /** All lines of the chat, newest first. */
  readonly lines: readonly L[]
  readonly count: number
  /** Number of lines that fill the visible area. */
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
 * Adds new lines to the state. While the user reads older ones, every drawn line stays. Otherwise up to twice as many
 * stay as fit, so that scrolling up shows some at once. If more new lines arrive at once than fit, only those that fit
 * are drawn.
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
 * Updates the state after a measurement. `rows` lines are drawn, and the chat is full even without the oldest `above`
 * of them. If `above` is -1, the chat isn't full yet, and more lines are drawn.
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
 * Limits how many lines of a long chat are drawn. Returns those to draw, newest first. `log` is the ref for the element
 * that contains their rows. That must be the only child of the scrolling element.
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
