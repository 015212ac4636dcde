import { clamp } from '#/utils/numbers'
/** Year, month, day, hour and minute, in local time. As in `Date`, months count from 0. */
export type DateParts = readonly [number, number, number, number, number]

export const partsOf = (date: Date): DateParts => [
  date.getFullYear(),
  date.getMonth(),
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
]

/**
 * Returns the date closest to `wish` within the limits, for example 28 February for 31 February. `ranges` has the
 * lowest and highest value that the user can choose for each part.
 */
export function choose(wish: DateParts, earliest: DateParts, latest: DateParts) {
  const chosen: number[] = []
  const ranges = wish.map((wished, i) => {
    const isAt = (bound: DateParts) => chosen.every((part, j) => part === bound[j])
    const [year = 0, month = 0] = chosen
    const last = [Number.POSITIVE_INFINITY, 11, new Date(year, month + 1, 0).getDate(), 23, 59]
    const low = isAt(earliest) ? earliest[i]! : i === 2 ? 1 : 0
    const high = isAt(latest) ? latest[i]! : last[i]!
    chosen.push(clamp(wished, low, high))
    return [low, high] as const
  })
  return { chosen: chosen as unknown as DateParts, ranges }
}
