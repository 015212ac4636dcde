import { useState } from 'react'
import { twoDigits } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { choose, type DateParts, partsOf } from './date_parts'
import { Wheel } from './wheel'

interface Bounds {
  earliest: Date
  latest: Date
}

/** State of a date that the user changes with wheels. `bounds` returns the limits, and is only read at the start. */
export function useDateWheels(initial: Date, bounds: () => Bounds) {
  const [wish, setWish] = useState(partsOf(initial))
  const [{ earliest, latest }] = useState(bounds)
  const { chosen, ranges } = choose(wish, partsOf(earliest), partsOf(latest))
  return {
    chosen,
    ranges,
    date: new Date(...chosen, initial.getSeconds(), initial.getMilliseconds()),
    turn: (part: number, value: number) => setWish(wish.with(part, value) as unknown as DateParts),
  }
}

interface Props {
  wheels: ReturnType<typeof useDateWheels>
  /** Index of the wheel's value in `DateParts`: 0 for the year, 4 for the minute. */
  part: number
  label: string
  step?: number
  textOf?: (value: number) => string
}

function PartWheel({ wheels: { chosen, ranges, turn }, part, label, step = 1, textOf = String }: Props) {
  const [low, high] = ranges[part]!
  const values = Array.from({ length: Math.floor((high - low) / step) + 1 }, (_, i) => low + i * step)
  return (
    <Wheel
      label={label}
      items={values.map(textOf)}
      index={values.indexOf(chosen[part]!)}
      onChanged={(i) => turn(part, values[i]!)}
    />
  )
}

/** Wheels for day, month and year. */
export function DateWheels({ wheels, language }: { wheels: Props['wheels']; language: string }) {
  const { format } = new Intl.DateTimeFormat(language, { month: 'long' })
  return (
    <>
      <PartWheel wheels={wheels} part={2} label={tr('Day')} />
      <PartWheel wheels={wheels} part={1} label={tr('Month')} textOf={(month) => format(new Date(2000, month))} />
      <PartWheel wheels={wheels} part={0} label={tr('Year')} />
    </>
  )
}

/** Wheels for hour and minute, in steps of 15 minutes. The hour is on the left, even in right-to-left languages. */
export const TimeWheels = ({ wheels }: { wheels: Props['wheels'] }) => (
  <div dir="ltr" className="flex grow">
    <PartWheel wheels={wheels} part={3} label={tr('Hour')} textOf={twoDigits} />
    <PartWheel wheels={wheels} part={4} label={tr('Minute')} step={15} textOf={twoDigits} />
  </div>
)
