import { type Kind, text } from './record'

const ISO = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d)(?::(\d\d)(?::(\d\d)(?:[.,](\d+))?)?)?(Z|([+-])(\d\d)(?::?(\d\d))?)?)?$/i

/** A date-time, held as the ISO 8601 text that is written: with a final Z in UTC, without a zone in local time. */
export const dateTime: Kind<string> = {
  read(json) {
    const [, date, hour = '00', minute = '00', second = '00', fraction = '', zone, sign, ahead, minutesAhead = 0] =
      ISO.exec(text.read(json)) ?? []
    const offset = ahead ? Number(`${sign}1`) * (Number(ahead) * 60 + Number(minutesAhead)) : 0
    const moment = Date.parse(`${date}T${hour}:${minute}:${second}Z`) - offset * 60_000
    if (Number.isNaN(moment)) throw new SyntaxError(`date-time wanted, "${json}" given`)
    const micros = fraction.slice(0, 6).padEnd(6, '0').replace(/000$/, '')
    return `${new Date(moment).toISOString().slice(0, -5)}.${micros}${zone ? 'Z' : ''}`
  },
  show: (value) => value.replace('T', ' '),
}
