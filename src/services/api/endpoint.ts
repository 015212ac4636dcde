import { BaseServerResponse, serverResponse } from '#/model/common/server_response'
import { type Field, type Kind, mainList, readLeniently, type ValueOf } from '#/model/record'
import { CancelledError } from '#/overlay/overlay'
import type { HttpReply, HttpRequest, Sending } from '#/services/http/http_client'
import { ReplyCode } from '#/services/http/reply_code'
import { Logger } from '#/utils/logger/logger'
import { showFailure } from '#/utils/report_failure'

export type ApiRequest = Pick<HttpRequest, 'method' | 'path' | 'sending'> & {
  query?: object | null
  body?: object | null
  isFromWebPage?: boolean
  /** Ends it before its login does. */
  signal?: AbortSignal
}
let request = async (_: ApiRequest): Promise<HttpReply> => {
  throw new Error('Nobody has imported the API client')
}

/** The API client connects itself: it sends facts of state objects, which are themselves loaded by endpoints. */
export const setApiClient = (client: typeof request) => {
  request = client
}

/** The envelope of a reply that passed. Its code is 200, or one that is left to the caller. */
export interface Reply<T> {
  readonly code: number
  readonly message: string
  readonly data: T | null
}
/** What an endpoint makes of the reply's body. */
type BodyReader<R> = (body: unknown) => R

/** The whole envelope. Its lists leave out what can't be read. */
export function reply<F extends Field>(field: F): BodyReader<Reply<ValueOf<F>>> {
  const Envelope = serverResponse(field)
  return (body) => {
    const errors: unknown[] = []
    const read = readLeniently(
      () => Envelope.fromJson(body) as unknown as Reply<ValueOf<F>>,
      (error) => errors.push(error),
    )
    if (errors.length) Logger.error('parse_error', `items left out of a reply: ${errors.length}`, errors[0])
    return read
  }
}
function readEnvelope<F extends Field, R>(field: F, of: (reply: Reply<ValueOf<F>>) => R): BodyReader<R> {
  const read = reply(field)
  return (body) => of(read(body))
}

/** The data, which may be null. */
export function data<F extends Field>(field: F) {
  return readEnvelope(field, (reply) => reply.data)
}

/** The data; a reply without any is an error. */
export function required<F extends Field>(field: F) {
  return readEnvelope(field, ({ data }) => {
    if (data === null) throw new TypeError('the reply holds no data')
    return data
  })
}

/** The data, or something in its place when there is none. */
export function dataOr<F extends Field, T>(field: F, absent: T) {
  return readEnvelope(field, ({ data }) => data ?? absent)
}

/** A list, empty when the data is none. */
export function listOf<F extends Field>(item: F): BodyReader<readonly ValueOf<F>[]> {
  return dataOr(lenientList(item), [])
}

/** A list; data of another kind reads as an empty one. */
export function lenientList<F extends Field>(item: F): Kind<readonly ValueOf<F>[]> {
  const items = mainList(item)
  return { read: (json) => (Array.isArray(json) ? items.read(json) : []) }
}

/** Whether the code is 200. */
export function success(body: unknown): boolean {
  return BaseServerResponse.fromJson(body).code === ReplyCode.success
}

/** The data of a reply with the code 200, or something in its place. */
export function dataOnSuccess<F extends Field, T>(field: F, other: T) {
  return readEnvelope(field, ({ code, data }) => (code === ReplyCode.success && data !== null ? data : other))
}

/** As `dataOnSuccess`, but a reply with the code 200 and without data is an error. */
export function requiredOnSuccess<F extends Field, T>(field: F, other: T) {
  const read = required(field)
  return (body: unknown) => (success(body) ? read(body) : other)
}

/** Nothing: the caller only waits. */
export function noResult(): void {}

type MakeParameters<A extends unknown[]> = (...args: A) => object | null | Promise<object>

/**
 * Declares an endpoint: its path, the parameters made of the caller's arguments, and what comes of the reply.
 * After a lost connection it is asked again, unless that is `'once'`.
 */
export function get<A extends unknown[], R>(
  path: string,
  parameters: MakeParameters<A>,
  readBody: BodyReader<R>,
  sending: Sending = 'repeatable',
) {
  return endpoint('GET', path, parameters, readBody, sending)
}

/**
 * As `get`, but sent once: nobody pays twice when only the answer got lost.
 * One that merely asks for something, or sets it to a value, is `'repeatable'`.
 */
export function post<A extends unknown[], R>(
  path: string,
  parameters: MakeParameters<A>,
  readBody: BodyReader<R>,
  sending: Sending = 'once',
) {
  return endpoint('POST', path, parameters, readBody, sending)
}

function endpoint<A extends unknown[], R>(
  method: HttpRequest['method'],
  path: string,
  parameters: MakeParameters<A>,
  readBody: BodyReader<R>,
  sending: Sending,
) {
  const send = async (signal: AbortSignal, args: A): Promise<R> => {
    const given = await parameters(...args)
    const { body } = await request({
      method,
      path,
      sending,
      signal,
      ...(method === 'GET' ? { query: given } : { body: given }),
    })
    return readBody(body)
  }
  return (...args: A): Promise<R> => {
    const end = new AbortController()
    const answer = send(end.signal, args).finally(() => end.abort()) // else the login would hear it for ever
    abortControllers.set(answer, end)
    return answer
  }
}

/** By the answer that is waited for. What others may wait for too, like the state of an object, isn't here. */
const abortControllers = new WeakMap<Promise<unknown>, AbortController>()

/** Ends a request and its repeats, for which nobody waits any more. */
export const cancelRequest = (answer: Promise<unknown>): void =>
  abortControllers.get(answer)?.abort(new CancelledError())

/** Gives an answer up that takes longer. */
export function withTimeout<T>(milliseconds: number, answer: Promise<T>): Promise<T> {
  setTimeout(() => cancelRequest(answer), milliseconds)
  return answer
}

/** For an endpoint without parameters. */
export function noParameters() {
  return null
}

interface LoggedCall<A extends unknown[], R> {
  (...args: A): Promise<R>
  operation: string
}

/**
 * A call that fails only when nobody waits for it any more: its errors are logged, and `absent` takes the place of its
 * result. Never for what a state object asks: it would take the failure for an answer.
 */
export function withFallback<A extends unknown[], R, T>(
  absent: T,
  call: (...args: A) => Promise<R>,
  operation = '',
): LoggedCall<A, R | T> {
  const safe: LoggedCall<A, R | T> = (...args) => {
    const answer = call(...args)
    const safely = answer.catch((error) => {
      if (error instanceof CancelledError) throw error
      Logger.network('api_request_failed', `${safe.operation} error`, error)
      return absent
    })
    const end = abortControllers.get(answer)
    if (end) abortControllers.set(safely, end)
    return safely
  }
  safe.operation = operation
  return safe
}

/** As `withFallback`, for what a user does himself: he is told of a failure. */
export function reportFailures<A extends unknown[], R, T>(absent: T, call: (...args: A) => Promise<R>, operation = '') {
  const telling = (...args: A) =>
    call(...args).catch((error) => {
      showFailure(error)
      throw error
    })
  return withFallback(absent, telling, operation)
}

/** The endpoints of one family. The names stand in the log. What the home needs at its start imports a part of a family. */
export function endpointGroup<T extends Record<string, Function>>(name: string, calls: T): T {
  for (const [operation, call] of Object.entries(calls))
    if ('operation' in call) call.operation = `${name}.${call.operation || operation}`
  return calls
}
