import { network } from '#/platform/network'
import { readJson } from '#/utils/read_json'
import { anySignal } from '#/utils/wait'
import { toJson } from './real_json'
import { isKnownCode } from './reply_code'

/**
 * Says whether a request is sent again after a failure. `'once'`: never, since the server may have carried it out.
 * `'repeatable'`: automatically. `'repeatedByCaller'`: only by the caller, after longer delays, so that servers which
 * are down get fewer requests. Even with `'once'`, the web view resends a request if a reused connection breaks before
 * the response. The server recognises the copy by its signature.
 */
export type Sending = 'once' | 'repeatable' | 'repeatedByCaller'

export interface HttpRequest {
  readonly method: 'GET' | 'POST'
  readonly baseUrl: string
  readonly path: string
  /** The query parameters, none of them null. */
  readonly query: Readonly<Record<string, unknown>>
  /** Null for a request without a body. */
  readonly body: object | null
  readonly headers: Readonly<Record<string, string>>
  readonly sending: Sending
  /** True for the second and third attempt. */
  readonly isRetry: boolean
  /** Cancels the request and its retries. */
  readonly signal: AbortSignal
  /** True for a request by a web page that runs inside the application. That page shows errors itself. */
  readonly isFromWebPage: boolean
}

export interface HttpReply {
  readonly status: number
  readonly headers: Headers
  readonly body: unknown
}

/** HTTP statuses after which a retry may succeed. */
const temporaryStatuses = [408, 429, 440, 460, 499, 500, 502, 503, 504, 520, 521, 522, 523, 524, 525, 527, 598, 599]

/**
 * A failed request. `reply` is the response, if there was one: it has an error status, or a body that says why the
 * server refused. The request isn't stored here, because its headers and body contain secrets.
 */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly reply?: HttpReply,
    cause?: unknown,
  ) {
    super(message, { cause })
  }

  /**
   * True if there was no response, or one with status 200 that isn't from the API, like the login page of a Wi-Fi
   * network.
   */
  get isUnanswered(): boolean {
    return !this.reply || (this.reply.status === 200 && this.code === undefined)
  }

  /** True if a retry may succeed: the server can't be reached, or it is busy. */
  get isTemporary(): boolean {
    return this.isUnanswered || temporaryStatuses.includes(this.reply!.status)
  }

  /** The code in the response's body, like those in `ReplyCode`. */
  get code(): number | undefined {
    return (this.reply?.body as { code?: number } | undefined)?.code
  }

  /** True if the server refused the request without a message, and the application has no text for the code either. */
  get hasNoMessage(): boolean {
    return !this.message && this.code !== undefined && !isKnownCode(this.code)
  }
}

/** Thrown when the phone has no network. The request wasn't sent. */
export class OfflineError extends HttpError {}

/**
 * Thrown when a request that must not be sent twice, like a payment, got no response from the server. The server may
 * have carried it out, or may still do so.
 */
export class UnknownOutcomeError extends HttpError {
  constructor(readonly failure: HttpError) {
    super(failure.message, failure.reply, failure)
  }
}

/**
 * Returns the plain failure inside an `UnknownOutcomeError`, so that the user is told to try again. Only for requests
 * that weren't carried out, or that do no harm when they are carried out twice. Returns other errors unchanged.
 */
export const safeToRepeat = (error: unknown) => (error instanceof UnknownOutcomeError ? error.failure : error)

export type Send = (request: HttpRequest) => Promise<HttpReply>
/** Middleware: it can change the request and the response, send the request again, or throw. */
export type Stage = (request: HttpRequest, next: Send) => Promise<HttpReply>

/** Combines the stages and the transport into one function. The first stage is the outermost. */
export const buildPipeline = (stages: readonly Stage[], transport: Send): Send =>
  stages.reduceRight<Send>((next, stage) => (request) => stage(request, next), transport)

export function urlOf({ baseUrl, path, query }: HttpRequest): string {
  const pairs = Object.entries(query).flatMap(([name, value]) => [value].flat().map((item) => [name, `${item}`]))
  if (!pairs.length) return baseUrl + path
  return `${baseUrl}${path}${path.includes('?') ? '&' : '?'}${new URLSearchParams(pairs)}`
}

/** Returns the path for the log and the statistics, without the query, which may contain secrets. */
export const plainPath = ({ path }: HttpRequest): string => path.replace(/\?.*/s, '')

/** Time limit for each attempt to send a request and get its response, in milliseconds. */
const TIMEOUT = 30_000

/** Sends a request over the network. Throws an `HttpError` unless the status is 200 or 201. */
export const transport: Send = async (request) => {
  const { method, body, headers } = request
  const signal = anySignal(request.signal, AbortSignal.timeout(TIMEOUT))
  const init: RequestInit = { method, headers, cache: 'no-store', signal }
  if (body) init.body = toJson(body)
  try {
    const response = await network.fetch(urlOf(request), init)
    const text = await response.text()
    const reply: HttpReply = { status: response.status, headers: response.headers, body: parseBody(text) }
    if (reply.status === 200 || reply.status === 201) return reply
    throw new HttpError(`http status ${response.status}`, reply)
  } catch (error) {
    request.signal.throwIfAborted()
    throw error instanceof HttpError ? error : new HttpError('connection error', undefined, error)
  }
}

function parseBody(text: string): unknown {
  try {
    return readJson(text)
  } catch {
    return text
  }
}
