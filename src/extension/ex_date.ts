import { serverNow } from '#/utils/server_clock'
import { HOUR, readTime } from '#/utils/time'
import { tr } from '#/utils/translate'

/** In the user's zone. */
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

/** For a time from the server, which comes in seconds or in milliseconds. */
export const inMilliseconds = (time: number): number => (time >= 1e9 && time < 1e10 ? time * 1000 : time)
export const formatString = (time: number, pattern = 'yyyy.MM.dd HH:mm:ss'): string =>
  formatDate(new Date(inMilliseconds(time)), pattern)

/** What a server has written as a time, as "2024-05-01 13:20"; empty when it isn't one. */
export function formatTimeString(written: string | null | undefined): string {
  const date = new Date(readTime(written ?? ''))
  return Number.isNaN(+date) ? '' : formatDate(date, 'yyyy-MM-dd HH:mm')
}

/** When something was, as lists tell it: "just now", "5 minutes ago", a time of day, "yesterday" or a date. */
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

/** How long something stays valid that ends at the given time, or never at -1. */
export function formatExpired(end: number): string {
  if (end === -1) return tr('Perpetually valid')
  const left = (end - serverNow()) / HOUR
  const hours = Math.trunc(left)
  if (hours < 1) return tr('<1 Hours')
  return hours > 24 ? tr('{} Days', Math.round(left / 24)) : tr('{} Hours', hours)
}

export const formatUTC3String = (date: Date): string => {
  const wall = new Date(+date + 3 * HOUR).toISOString()
  return `${wall.slice(0, 19).replace('T', ' ').replaceAll('-', '.')} (UTC+3)`
}
