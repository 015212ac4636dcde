import { serverResponse } from '../../model/common/server_response'
import { anyJson, type Field, type Kind, list, type ValueOf } from '../../model/record'
import { Logger } from '../../utils/logger/logger'
import { request } from '../http/api_client'

/** The envelope of a reply that passed. Its code is 200, or one that is left to the caller. */
export interface Reply<T> {
  readonly code: number
  readonly message: string
  readonly data: T | null
}
/** What an endpoint makes of the reply's body. */
type Outcome<R> = (body: unknown) => R

/** The whole envelope. */
export const reply = <F extends Field>(field: F): Outcome<Reply<ValueOf<F>>> => {
  const Envelope = serverResponse(field)
  return (body) => Envelope.fromJson(body) as unknown as Reply<ValueOf<F>>
}
const outcome = <F extends Field, R>(field: F, of: (reply: Reply<ValueOf<F>>) => R): Outcome<R> => {
  const read = reply(field)
  return (body) => of(read(body))
}

/** The data, which may be null. */
export const data = <F extends Field>(field: F) => outcome(field, (reply) => reply.data)

/** The data; a reply without any is an error. */
export const required = <F extends Field>(field: F) =>
  outcome(field, ({ data }) => {
    if (data === null) throw new TypeError('the reply holds no data')
    return data
  })

/** The data, or something in its place when there is none. */
export const dataOr = <F extends Field, T>(field: F, absent: T) => outcome(field, ({ data }) => data ?? absent)

/** A list, empty when the data is none. */
export const listOf = <F extends Field>(item: F): Outcome<readonly ValueOf<F>[]> => {
  const items = list(item)
  const lenient: Kind<readonly ValueOf<F>[]> = { read: (json) => (Array.isArray(json) ? items.read(json) : []) }
  return dataOr(lenient, [])
}

/** Whether the code is 200. */
export const success = outcome(anyJson, ({ code }) => code === 200)

/** The data of a reply with the code 200, else something in its place. */
export const dataOnSuccess = <F extends Field, T>(field: F, other: T) =>
  outcome(field, ({ code, data }) => (code === 200 ? data : other))

/** Nothing: the caller only waits. */
export const completion = outcome(anyJson, () => {})

const endpoint =
  (method: 'GET' | 'POST') =>
  <A extends unknown[], R>(path: string, parameters: (...args: A) => object | null, outcome: Outcome<R>) =>
  async (...args: A): Promise<R> =>
    outcome((await request(method, path, parameters(...args))).body)

/** Declares an endpoint: its path, the parameters made of the caller's arguments, and what comes of the reply. */
export const get = endpoint('GET')
export const post = endpoint('POST')

/** For an endpoint without parameters. */
export const none = () => null

interface Guarded<A extends unknown[], R> {
  (...args: A): Promise<R>
  operation: string
}

/** A call that never fails: its errors are logged, and `absent` takes the place of its result. */
export function guarded<A extends unknown[], R, T>(
  absent: T,
  call: (...args: A) => Promise<R>,
  word = '',
): Guarded<A, R | T> {
  const safe: Guarded<A, R | T> = async (...args) => {
    try {
      return await call(...args)
    } catch (error) {
      Logger.network('api_request_failed', `${safe.operation} error`, error)
      return absent
    }
  }
  safe.operation = word
  return safe
}

/** The endpoints of one family. The names stand in the log. */
export function facade<T extends Record<string, Function>>(name: string, calls: T): T {
  for (const [operation, call] of Object.entries(calls))
    if ('operation' in call) call.operation = `${name}.${call.operation || operation}`
  return calls
}
