import { type Kind, text } from './record'

const ISO = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d)(?::(\d\d)(?::(\d\d)(?:[.,](\d+))?)?)?(Z|[+-]\d\d(?::?\d\d)?)?)?$/i
/** A date-time, held as the ISO-8601 text that is written: UTC with a final Z, local without. */
export const dateTime: Kind<string> = {
  read(json) {
    const [, date, h = '00', m = '00', s = '00', fraction = '', zone = ''] = ISO.exec(text.read(json)) ?? []
    const wall = `${date}T${h}:${m}:${s}.${fraction.slice(0, 3).padEnd(3, '0')}`
    const moment = new Date(
      wall + (zone.length < 4 ? zone.replace(/\d+$/, '$&:00') || 'Z' : zone.replace(/:?(\d\d)$/, ':$1')),
    )
    if (Number.isNaN(+moment)) throw new SyntaxError(`not a date-time: ${json}`)
    return (
      (zone ? moment.toISOString().slice(0, -1) : wall) +
      fraction.slice(3, 6).padEnd(3, '0').replace('000', '') +
      (zone && 'Z')
    )
  },
  show: (value) => value.replace('T', ' '),
}
