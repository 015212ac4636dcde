import { network } from '#/platform/network'
import { readJson } from '#/utils/read_json'
import { anySignal } from '#/utils/wait'
import { toJson } from './real_json'
import { isKnownCode } from './reply_code'

/**
 * Whether we may send a request again. The web view does so by itself when a kept connection breaks before the answer;
 * that copy has the same signature, by which the server can tell.
 */
export type Sending = 'once' | 'repeatable'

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
  /** Whether this is a retry. */
  readonly isRetry: boolean
  /** Cancels the request and its retries. */
  readonly signal: AbortSignal
  /** Whether a web page has sent it, which shows errors itself. */
  readonly isFromWebPage: boolean
}

export interface HttpReply {
  readonly status: number
  readonly headers: Headers
  readonly body: unknown
}

const temporaryStatuses = [408, 429, 440, 460, 499, 500, 502, 503, 504, 520, 521, 522, 523, 524, 525, 527, 598, 599]

/**
 * A failed request. `reply` is the server's response with an error status or a refusal, if there was one. The request
 * isn't kept, as its headers and body are secret.
 */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly reply?: HttpReply,
    cause?: unknown,
  ) {
    super(message, { cause })
  }

  /** Whether the API itself hasn't responded. A proxy or a Wi-Fi login may have responded with a page of its own. */
  get isUnanswered(): boolean {
    return !this.reply || (this.reply.status === 200 && this.code === undefined)
  }

  /** Whether a retry may help: the server, or a proxy before it, is out of reach or busy. */
  get isTemporary(): boolean {
    return this.isUnanswered || temporaryStatuses.includes(this.reply!.status)
  }

  /** The code in the response, if there was one. */
  get code(): number | undefined {
    return (this.reply?.body as { code?: number } | undefined)?.code
  }

  /** Whether the server has refused without a reason, and with an unknown code. */
  get hasNoMessage(): boolean {
    return !this.message && this.code !== undefined && !isKnownCode(this.code)
  }
}

/** The phone has no network, so nothing was sent. */
export class OfflineError extends HttpError {}

/**
 * A request that is sent only once got no response. Nobody knows whether the server has carried it out, or still will.
 */
export class UnknownOutcomeError extends HttpError {
  constructor(readonly failure: HttpError) {
    super(failure.message, failure.reply, failure)
  }
}

/** The error for a user who may safely try again, since nothing was done or doing it twice does no harm. */
export const safeToRepeat = (error: unknown) => (error instanceof UnknownOutcomeError ? error.failure : error)

export type Send = (request: HttpRequest) => Promise<HttpReply>
/** Middleware for requests and responses. It may change them, or fail. */
export type Stage = (request: HttpRequest, next: Send) => Promise<HttpReply>

/** Combines the stages and the transport. The first stage is the outermost. */
export const buildPipeline = (stages: readonly Stage[], transport: Send): Send =>
  stages.reduceRight<Send>((next, stage) => (request) => stage(request, next), transport)

export function urlOf({ baseUrl, path, query }: HttpRequest): string {
  const pairs = Object.entries(query).flatMap(([name, value]) => [value].flat().map((item) => [name, `${item}`]))
  if (!pairs.length) return baseUrl + path
  return `${baseUrl}${path}${path.includes('?') ? '&' : '?'}${new URLSearchParams(pairs)}`
}

/** The path for the log and statistics, without the query, which may hold secrets. */
export const plainPath = ({ path }: HttpRequest): string => path.replace(/\?.*/s, '')

/** Milliseconds. */
const TIMEOUT = 30_000

/** Sends a request over the network. */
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
