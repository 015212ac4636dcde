import { serverNow } from '#/utils/server_clock'
import { HOUR, readTime } from '#/utils/time'
import { tr } from '#/utils/translate'

/** Formats a date in the user's time zone. */
export function formatDate(date: Date, pattern: string): string {
  const parts: Record<string, number> = {
    yyyy: date.getFullYear(),
    MM: date.getMonth() + 1,
    dd: date.getDate(),
    HH: date.getHours(),
    mm: date.getMinutes(),
    ss: date.getSeconds(),
    SSS: date.getMilliseconds(),
  }
  return pattern.replace(/yyyy|MM|dd|HH|mm|SSS|ss/g, (part) => `${parts[part]}`.padStart(part.length, '0'))
}

/** Converts a time from the server to milliseconds. The server sends some times in seconds, others in milliseconds. */
export const inMilliseconds = (time: number): number => (time >= 1e9 && time < 1e10 ? time * 1000 : time)
export const formatString = (time: number, pattern = 'yyyy.MM.dd HH:mm:ss'): string =>
  formatDate(new Date(inMilliseconds(time)), pattern)

/** Converts a time string from the server to "2024-05-01 13:20". Returns '' if it isn't a valid time. */
export function formatTimeString(written: string | null | undefined): string {
  const date = new Date(readTime(written ?? ''))
  return Number.isNaN(+date) ? '' : formatDate(date, 'yyyy-MM-dd HH:mm')
}

/** Formats a time in the past for lists: "just now", "5 minute ago", a time of day, "yesterday" or a date. */
export function formatTimeago(time: number): string {
  const [then, now] = [new Date(inMilliseconds(time)), new Date(serverNow())]
  const hours = (+now - +then) / HOUR
  const date = `${then.getMonth() + 1}-${then.getDate()}`
  if (then.getFullYear() < now.getFullYear()) return `${then.getFullYear()}-${date}`
  if (hours >= 48) return date
  if (hours >= 24) return tr('yesterday')
  if (hours >= 3) return formatDate(then, 'HH:mm')
  if (hours >= 1) return tr('{} hours ago', Math.trunc(hours))
  const minutes = Math.trunc(hours * 60)
  return minutes >= 1 ? tr('{} minute ago', minutes) : tr('just now')
}

/** Formats the time that is left until `end`, in days or hours. -1 means that there is no end. */
export function formatExpired(end: number): string {
  if (end === -1) return tr('Perpetually valid')
  const left = (end - serverNow()) / HOUR
  const hours = Math.trunc(left)
  if (hours < 1) return tr('<1 Hours')
  return hours > 24 ? tr('{} Days', Math.round(left / 24)) : tr('{} Hours', hours)
}

/** Formats a date in the time zone UTC+3, and adds the name of the zone. */
export const formatUTC3String = (date: Date): string => {
  const wall = new Date(+date + 3 * HOUR).toISOString()
  return `${wall.slice(0, 19).replace('T', ' ').replaceAll('-', '.')} (UTC+3)`
}
