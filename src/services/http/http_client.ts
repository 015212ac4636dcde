import { network } from '#/platform/network'
import { readJson } from '#/utils/read_json'
import { firstOf } from '#/utils/wait'
import { toJson } from './real_json'
import { isKnown } from './reply_code'

/**
 * Whether we may send a request again. The web view does so by itself when a kept connection breaks before the answer;
 * that copy has the same signature, by which the server can tell.
 */
export type Sending = 'once' | 'repeatable'

export interface HttpRequest {
  readonly method: 'GET' | 'POST'
  readonly baseUrl: string
  readonly path: string
  /** What stands behind the "?", without entries that are null. */
  readonly query: Readonly<Record<string, unknown>>
  /** None for a request without a body. */
  readonly body: object | null
  readonly headers: Readonly<Record<string, string>>
  readonly sending: Sending
  /** It has been sent before, and failed. */
  readonly isRetry: boolean
  /** Ends it, and all that would follow from it. */
  readonly signal: AbortSignal
  /** A web page asked, which shows failures itself. */
  readonly isOfPage: boolean
}

export interface HttpReply {
  readonly status: number
  readonly headers: Headers
  readonly body: unknown
}

const passing = [408, 429, 440, 460, 499, 500, 502, 503, 504, 520, 521, 522, 523, 524, 525, 527, 598, 599]

/**
 * Every failure of a request. With a reply, the server has answered: by a bad status, or by a code that says no.
 * It doesn't hold the request, whose headers and body are secret.
 */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly reply?: HttpReply,
    cause?: unknown,
  ) {
    super(message, { cause })
  }

  /** Nothing has come from the API itself. A network or a host may put a page of its own in place of the answer. */
  get isUnanswered(): boolean {
    return !this.reply || (this.reply.status === 200 && this.code === undefined)
  }

  /** Whether the server, or something before it, could not be reached or is busy for the moment. */
  get isPassing(): boolean {
    return this.isUnanswered || passing.includes(this.reply!.status)
  }

  /** The code of the server's answer, when there was one. */
  get code(): number | undefined {
    return (this.reply?.body as { code?: number } | undefined)?.code
  }

  /** A refusal for which there are no words: the server gave no reason, and its code is none that we know. */
  get isWordless(): boolean {
    return !this.message && this.code !== undefined && !isKnown(this.code)
  }
}

/** The phone has no network, so nothing was sent. */
export class OfflineError extends HttpError {}

/** A request that is sent only once got no response. Nobody knows whether the server has carried it out, or still will. */
export class UnknownOutcomeError extends HttpError {
  constructor(readonly failure: HttpError) {
    super(failure.message, failure.reply, failure)
  }
}

/** The error for a user who may safely try again, since nothing was done or doing it twice does no harm. */
export const safeToRepeat = (error: unknown) => (error instanceof UnknownOutcomeError ? error.failure : error)

export type Send = (request: HttpRequest) => Promise<HttpReply>
/** A step on the way of every request and its reply. It passes them on, changes them, or ends them. */
export type Stage = (request: HttpRequest, next: Send) => Promise<HttpReply>

/** Sends through the stages, the first one outermost. */
export const through = (stages: readonly Stage[], transport: Send): Send =>
  stages.reduceRight<Send>((next, stage) => (request) => stage(request, next), transport)

export function addressOf({ baseUrl, path, query }: HttpRequest): string {
  const pairs = Object.entries(query).flatMap(([name, value]) => [value].flat().map((item) => [name, `${item}`]))
  if (!pairs.length) return baseUrl + path
  return `${baseUrl}${path}${path.includes('?') ? '&' : '?'}${new URLSearchParams(pairs)}`
}

/** Names a request in the log and in statistics: without its query, which may hold secrets. */
export const plainPath = ({ path }: HttpRequest): string => path.replace(/\?.*/s, '')

/** Milliseconds. */
const TIMEOUT = 30_000

/** The network itself. */
export const transport: Send = async (request) => {
  const { method, body, headers } = request
  const signal = firstOf(request.signal, AbortSignal.timeout(TIMEOUT))
  const init: RequestInit = { method, headers, cache: 'no-store', signal }
  if (body) init.body = toJson(body)
  try {
    const response = await network.fetch(addressOf(request), init)
    const text = await response.text()
    const reply: HttpReply = { status: response.status, headers: response.headers, body: parsed(text) }
    if (reply.status === 200 || reply.status === 201) return reply
    throw new HttpError(`http status ${response.status}`, reply)
  } catch (error) {
    request.signal.throwIfAborted()
    throw error instanceof HttpError ? error : new HttpError('connection error', undefined, error)
  }
}

function parsed(text: string): unknown {
  try {
    return readJson(text)
  } catch {
    return text
  }
}
