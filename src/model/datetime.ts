import { type Kind, text } from './record'

const ISO = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d)(?::(\d\d)(?::(\d\d)(?:[.,](\d+))?)?)?(Z|([+-])(\d\d)(?::?(\d\d))?)?)?$/i

/**
 * A date and time, as a string in ISO 8601. Times with a zone are converted to UTC and end with "Z". Times without a
 * zone are local times.
 */
export const dateTime: Kind<string> = {
  read(json) {
    const [, date, hour = '00', minute = '00', second = '00', fraction = '', zone, sign, ahead, minutesAhead = 0] =
      ISO.exec(text.read(json)) ?? []
    const offset = ahead ? Number(`${sign}1`) * (Number(ahead) * 60 + Number(minutesAhead)) : 0
    const moment = Date.parse(`${date}T${hour}:${minute}:${second}Z`) - offset * 60_000
    if (Number.isNaN(moment)) throw new SyntaxError(`expected date and time, got "${json}"`)
    const micros = fraction.slice(0, 6).padEnd(6, '0').replace(/000$/, '')
    return `${new Date(moment).toISOString().slice(0, -5)}.${micros}${zone ? 'Z' : ''}`
  },
  show: (value) => value.replace('T', ' '),
}
