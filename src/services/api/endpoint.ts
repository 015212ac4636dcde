import { BaseServerResponse, serverResponse } from '#/model/common/server_response'
import { type Field, type Kind, mainList, readLeniently, type ValueOf } from '#/model/record'
import { CancelledError } from '#/overlay/overlay'
import { HttpError, type HttpReply, type HttpRequest, type Sending } from '#/services/http/http_client'
import { ReplyCode } from '#/services/http/reply_code'
import { Logger } from '#/utils/logger/logger'
import { showFailure } from '#/utils/report_failure'
import { showCenterToast } from '#/widgets/vomo_toast'

export type ApiRequest = Pick<HttpRequest, 'method' | 'path' | 'sending'> & {
  query?: object | null
  body?: object | null
  isFromWebPage?: boolean
  /** Aborts the request. Signing out aborts it in any case. */
  signal?: AbortSignal
}
let request = async (_: ApiRequest): Promise<HttpReply> => {
  throw new Error('The API client is missing: import services/http/api_client first')
}

/**
 * Sets the function that sends all requests. The API client calls this when it is loaded. An import of the client in
 * this file would be circular, because the client needs state objects that use endpoints.
 */
export const setApiClient = (client: typeof request) => {
  request = client
}

/** The common structure of all responses. The code is 200, or one of the few that the caller handles itself. */
export interface Reply<T> {
  readonly code: number
  readonly message: string
  readonly data: T | null
}
/** Converts the body of a response to the result of an endpoint. */
type BodyReader<R> = (body: unknown) => R

/** Reads the whole response: code, message and data. Items of a list that can't be read are left out and logged. */
export function reply<F extends Field>(field: F): BodyReader<Reply<ValueOf<F>>> {
  const Envelope = serverResponse(field)
  return (body) => {
    const errors: unknown[] = []
    const read = readLeniently(
      () => Envelope.fromJson(body) as unknown as Reply<ValueOf<F>>,
      (error) => errors.push(error),
    )
    if (errors.length)
      Logger.error('parse_error', `unreadable items left out of a response: ${errors.length}`, errors[0])
    return read
  }
}
function readEnvelope<F extends Field, R>(field: F, of: (reply: Reply<ValueOf<F>>) => R): BodyReader<R> {
  const read = reply(field)
  return (body) => of(read(body))
}

/** Reads the response's data, which may be null. */
export function data<F extends Field>(field: F) {
  return readEnvelope(field, (reply) => reply.data)
}

/** Reads the response's data. Throws if it is null. */
export function required<F extends Field>(field: F) {
  return readEnvelope(field, ({ code, message, data }) => {
    if (data !== null) return data
    throw code === ReplyCode.success ? new TypeError('the response has no data') : refusal(code, message)
  })
}

/** Reads the response's data. Returns `absent` if it is null. */
export function dataOr<F extends Field, T>(field: F, absent: T) {
  return readEnvelope(field, ({ data }) => data ?? absent)
}

/** Reads the response's data as a list. Returns an empty list if it is null or not a list. */
export function listOf<F extends Field>(item: F): BodyReader<readonly ValueOf<F>[]> {
  return dataOr(lenientList(item), [])
}

/** The type of a list in a response. If the server sends something else in its place, it is read as an empty list. */
export function lenientList<F extends Field>(item: F): Kind<readonly ValueOf<F>[]> {
  const items = mainList(item)
  return { read: (json) => (Array.isArray(json) ? items.read(json) : []) }
}

/**
 * Returns true if the code of the response is 200. For most other codes, the HTTP client has rejected the request
 * before.
 */
export function success(body: unknown): boolean {
  return BaseServerResponse.fromJson(body).code === ReplyCode.success
}

/** Reads the response's data. Returns `other` if it is null, or if the code isn't 200. */
export function dataOnSuccess<F extends Field, T>(field: F, other: T) {
  return readEnvelope(field, ({ code, data }) => (code === ReplyCode.success && data !== null ? data : other))
}

/** Reads the response's data. Returns `other` if the code isn't 200, but throws if it is 200 and the data is null. */
export function requiredOnSuccess<F extends Field, T>(field: F, other: T) {
  const read = required(field)
  return (body: unknown) => (success(body) ? read(body) : other)
}

/**
 * For an endpoint without a result. The caller only waits until the server has responded. Throws if the server has
 * refused the request.
 */
export function noResult(body: unknown): void {
  const { code, message } = BaseServerResponse.fromJson(body)
  if (code !== ReplyCode.success) throw refusal(code, message ?? '')
}

/**
 * Shows why the server has refused a request, and returns the error for the caller. Only for the few codes that the HTTP
 * client hands over as responses: it has shown the reason for all others.
 */
function refusal(code: number, message: string): HttpError {
  showCenterToast(message)
  return new HttpError(message, { status: 200, headers: new Headers(), body: { code, message } })
}

/** Converts the arguments of the caller to the parameters that are sent. */
type MakeParameters<A extends unknown[]> = (...args: A) => object | null | Promise<object>

/**
 * Declares a GET endpoint: the path, how to make the parameters from the caller's arguments, and how to read the
 * response. The request is retried after a temporary error, unless `sending` is `'once'`.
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
 * Declares a POST endpoint. By default it is sent only once: if just the response gets lost, a retry could make the
 * user pay twice. Use `'repeatable'` for requests that only read something or set it to a value.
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
    const answer = send(end.signal, args).finally(() => end.abort()) // removes the listener from the login's signal
    abortControllers.set(answer, end)
    return answer
  }
}

/**
 * Abort controllers by the promise that an endpoint has returned. The `future` of a state object isn't a key here, so
 * `cancelRequest` can't abort a request for which others wait, too.
 */
const abortControllers = new WeakMap<Promise<unknown>, AbortController>()

/**
 * Aborts a request and its retries. Does nothing unless `answer` is exactly the promise that the endpoint has returned.
 */
export const cancelRequest = (answer: Promise<unknown>): void =>
  abortControllers.get(answer)?.abort(new CancelledError())

/**
 * Aborts a request, including its retries, if it takes longer than `milliseconds`. `answer` must be exactly the promise
 * that the endpoint has returned.
 */
export function withTimeout<T>(milliseconds: number, answer: Promise<T>): Promise<T> {
  setTimeout(() => cancelRequest(answer), milliseconds)
  return answer
}

/** Pass this to `get` or `post` to define an endpoint without parameters. */
export function noParameters() {
  return null
}

interface LoggedCall<A extends unknown[], R> {
  (...args: A): Promise<R>
  /** Name for the log, like "RoomApi.upMic". */
  operation: string
}

/**
 * Makes a call return `absent` after a failure, which is logged. It still rejects if it is cancelled. Don't use this
 * for requests in the `build` of a state object: `absent` would count as loaded, and the request wouldn't be retried.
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

/**
 * Makes a call return `absent` after a failure, which is logged and shown to the user. For requests that the user has
 * caused. Like `withFallback`, it still rejects if it is cancelled.
 */
export function reportFailures<A extends unknown[], R, T>(absent: T, call: (...args: A) => Promise<R>, operation = '') {
  const telling = (...args: A) =>
    call(...args).catch((error) => {
      showFailure(error)
      throw error
    })
  return withFallback(absent, telling, operation)
}

/** Returns the given endpoints. Those that log their failures get a name for the log, like "RoomApi.upMic". */
export function endpointGroup<T extends Record<string, Function>>(name: string, calls: T): T {
  for (const [operation, call] of Object.entries(calls))
    if ('operation' in call) call.operation = `${name}.${call.operation || operation}`
  return calls
}
