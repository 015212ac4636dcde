import { twoDigits } from '#/utils/numbers'
import { type MaybeNumber, UNKNOWN } from './short_int'

export { formatRank, toAbbreviationString, UNKNOWN } from './short_int'

const grouped = new Intl.NumberFormat('en')
const cents = new Intl.NumberFormat('en', { minimumFractionDigits: 2 })

/** Adds commas: 1234567 becomes 1,234,567. More than two decimals are cut off: 1234.567 becomes 1,234.56. */
export function formatNumberToThousands(n: MaybeNumber): string {
  if (n == null) return UNKNOWN
  if (Number.isInteger(n)) return n < 1000 ? `${n}` : grouped.format(n)
  const cut = Number(n.toFixed(10).slice(0, -8))
  return (Number.isInteger(cut) ? grouped : cents).format(cut)
}

/** Shortens an amount of coins: 1000 becomes 1k, 999999 becomes 999.9k, and 1000000000 becomes 1kM. */
export function formatCoin(coin: number): string {
  const steps = coin < 1000 ? 0 : coin < 1e6 ? 1 : coin < 1e9 ? 2 : 3
  return `${steps ? Math.floor(coin / (1000 ** steps / 10)) / 10 : coin}${['', 'k', 'M', 'kM'][steps]}`
}

/** Converts cents to dollars with two decimals: 150 becomes 1.50. */
export const formatUSDString = (n: number): string => (n / 100).toFixed(2)

/** Converts cents to dollars, without a second decimal that is 0: 150 becomes 1.5. */
export const formatShortUSD = (n: number): string => formatUSDString(n).replace(/0$/, '')

/** Formats a duration in seconds: 3725 becomes 1:02:05, and 65 becomes 01:05. */
export function formatDurationFromSeconds(seconds: number): string {
  const [hours, minutes] = [Math.trunc(seconds / 3600), Math.trunc((seconds % 3600) / 60)]
  return `${hours > 0 ? `${hours}:` : ''}${twoDigits(minutes)}:${twoDigits(seconds % 60)}`
}

/** Formats a duration in seconds, always with hours: 65 becomes 00:01:05. Days are shown as hours, such as 25:00:00. */
export const formatClock = (seconds: number): string =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(twoDigits).join(':')

/** Formats a duration in milliseconds: 65000 becomes 01:05, and 3725000 becomes 01:02:05. Full days are left out. */
export function formatDuration(milliseconds: number): string {
  const text = formatDurationFromSeconds(Math.max(0, Math.trunc(milliseconds / 1000)) % 86_400)
  return text.length === 7 ? `0${text}` : text
}
