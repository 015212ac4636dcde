/** Durations in milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

// Times in texts from and to the server are in UTC, even if they name no time zone.

/** Parses a time from the server, which is in UTC even if it names no time zone. Returns milliseconds since 1970. */
export const readTime = (written: string): number =>
  Date.parse(written.replace(/ (?=\d\d:)/, 'T').replace(/T[\d:.]+$/, '$&Z'))

/** Converts a local time such as "2026-03-07 21:30:00" to UTC, for the server. Returns other texts unchanged. */
export function writeTime(local: string): string {
  const time = Date.parse(local.replace(' ', 'T'))
  return Number.isNaN(time) ? local : new Date(time).toISOString().slice(0, 19).replace('T', ' ')
}
