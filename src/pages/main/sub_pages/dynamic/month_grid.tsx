import type { ReactNode } from 'react'
import { formatDate } from '#/extension/ex_date'
import { serverNow } from '#/utils/server_clock'
import { translation } from '#/utils/translate'

/** Returns the current time by the server's clock, with which posts are dated. */
export const today = () => new Date(serverNow())

/** Formats a date like "2026-03-07". */
export const dayOf = (date: Date) => formatDate(date, 'yyyy-MM-dd')

export function daysOf(month: Date): readonly string[] {
  const [year, index] = [month.getFullYear(), month.getMonth()]
  return Array.from({ length: new Date(year, index + 1, 0).getDate() }, (_, i) => dayOf(new Date(year, index, i + 1)))
}

interface Props {
  /** The first day of the month. */
  month: Date
  className: string
  children: (day: string) => ReactNode
}

/** The days of a month as a grid, below the initials of the weekdays. Weeks begin on Sunday. */
export function MonthGrid({ month, className, children }: Props) {
  const weekday = (date: number) =>
    new Date(2023, 0, date).toLocaleDateString(translation.state.language, { weekday: 'narrow' })
  return (
    <div className={`grid grid-cols-7 content-start justify-items-center ${className}`}>
      {[1, 2, 3, 4, 5, 6, 7].map((date) => (
        <span key={date} className="text-[#a4a4a4] sp-15">
          {weekday(date)}
        </span>
      ))}
      {daysOf(month).map((day, i) => (
        <span key={day} className="flex" style={i ? {} : { gridColumnStart: month.getDay() + 1 }}>
          {children(day)}
        </span>
      ))}
    </div>
  )
}
