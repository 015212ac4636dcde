/** Each in milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

// Times that travel as texts are in UTC, also when they don't say so.

/** The moment, in milliseconds, that a server has written. */
export const readTime = (written: string): number =>
  Date.parse(written.replace(/ (?=\d\d:)/, 'T').replace(/T[\d:.]+$/, '$&Z'))

/** How a server wants to read what is, in the user's zone, as in "2026-03-07 21:30:00". Other texts stay. */
export function writeTime(local: string): string {
  const time = Date.parse(local.replace(' ', 'T'))
  return Number.isNaN(time) ? local : new Date(time).toISOString().slice(0, 19).replace('T', ' ')
}
