export interface HttpRequest {
  readonly method: 'GET' | 'POST'
  readonly path: string
  readonly baseUrl: string
  /** What stands behind the "?", without entries that are null. */
  readonly query: Readonly<Record<string, unknown>>
  /** None for a request without a body. */
  readonly body: Readonly<Record<string, unknown>> | null
  readonly headers: Readonly<Record<string, string>>
}

export interface HttpReply {
  readonly request: HttpRequest
  readonly status: number
  readonly headers: Headers
  readonly body: unknown
}

/** Every failure of a request: no answer, a bad status, or an answer whose code says that it failed. */
export class HttpError extends Error {
  constructor(
    message: string,
    readonly request: HttpRequest,
    readonly reply?: HttpReply,
    cause?: unknown,
  ) {
    super(message, { cause })
  }

  /** The code of the server's answer, when there was one. */
  get code(): number | undefined {
    return (this.reply?.body as { code?: number } | undefined)?.code
  }
}

export type Send = (request: HttpRequest) => Promise<HttpReply>
/** A step on the way of every request and its reply. It passes them on, changes them, or ends them. */
export type Stage = (request: HttpRequest, next: Send) => Promise<HttpReply>

/** Sends through the stages, the first one outermost. */
export const through = (stages: readonly Stage[], transport: Send): Send =>
  stages.reduceRight<Send>((next, stage) => (request) => stage(request, next), transport)

export const addressOf = ({ baseUrl, path, query }: HttpRequest): string => {
  const pairs = Object.entries(query).flatMap(([name, value]) => [value].flat().map((item) => [name, `${item}`]))
  return pairs.length ? `${baseUrl}${path}?${new URLSearchParams(pairs)}` : baseUrl + path
}

/** The network itself. */
export const transport: Send = async (request) => {
  const { method, body, headers } = request
  const init: RequestInit = { method, headers, cache: 'no-store', signal: AbortSignal.timeout(30_000) }
  if (body) init.body = JSON.stringify(body)
  const response = await fetch(addressOf(request), init).catch((error) => {
    throw new HttpError('connection error', request, undefined, error)
  })
  const reply: HttpReply = {
    request,
    status: response.status,
    headers: response.headers,
    body: await response.json().catch(() => undefined),
  }
  if (!response.ok) throw new HttpError(`http status ${response.status}`, request, reply)
  return reply
}
