import { twoDigits } from '#/utils/numbers'
import { type Known, UNKNOWN } from './short_int'

export { formatRank, toAbbreviationString, UNKNOWN } from './short_int'

const grouped = new Intl.NumberFormat('en')
const cents = new Intl.NumberFormat('en', { minimumFractionDigits: 2 })

/** 1234567 gives 1,234,567 and 1234.567 gives 1,234.56: what is beyond two decimals is cut off. */
export function formatNumberToThousands(n: Known): string {
  if (n == null) return UNKNOWN
  if (Number.isInteger(n)) return n < 1000 ? `${n}` : grouped.format(n)
  const cut = Number(n.toFixed(10).slice(0, -8))
  return (Number.isInteger(cut) ? grouped : cents).format(cut)
}

/** 1000 gives 1k, 999999 gives 999.9k and a billion 1kM. */
export function formatCoin(coin: number): string {
  const steps = coin < 1000 ? 0 : coin < 1e6 ? 1 : coin < 1e9 ? 2 : 3
  return `${steps ? Math.floor(coin / (1000 ** steps / 10)) / 10 : coin}${['', 'k', 'M', 'kM'][steps]}`
}

/** The amount of so many cents. */
export const formatUSDString = (n: number): string => (n / 100).toFixed(2)

/** The same with one decimal where that is enough: 150 gives 1.5. */
export const formatShortUSD = (n: number): string => formatUSDString(n).replace(/0$/, '')

/** 3725 gives 1:02:05 and 65 gives 01:05. */
export function formatDurationFromSeconds(seconds: number): string {
  const [hours, minutes] = [Math.trunc(seconds / 3600), Math.trunc((seconds % 3600) / 60)]
  return `${hours > 0 ? `${hours}:` : ''}${twoDigits(minutes)}:${twoDigits(seconds % 60)}`
}

/** 3725 gives 01:02:05. Of more than a day, all hours count. */
export const formatClock = (seconds: number): string =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(twoDigits).join(':')

/** As `formatDurationFromSeconds`, for milliseconds, with two digits for the hours and without whole days. */
export function formatDuration(milliseconds: number): string {
  const text = formatDurationFromSeconds(Math.max(0, Math.trunc(milliseconds / 1000)) % 86_400)
  return text.length === 7 ? `0${text}` : text
}
