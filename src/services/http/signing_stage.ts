import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js'
import { md5 } from '@noble/hashes/legacy.js'
import { envProvider } from '#/config/env'
import { followServer, serverNow } from '#/utils/server_clock'
import { HttpError, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

/** The text of a value as the server writes it. Only letters and digits will count. */
const serialize = (value: unknown): string =>
  typeof value === 'object' && value
    ? Object.entries(value)
        .map(([key, item]) => (Array.isArray(value) ? serialize(item) : key + serialize(item)))
        .join('')
    : `${value}`

/** The digest of a request's parameters with the shared secret among them. */
export function generateSign(parameters: Readonly<Record<string, unknown>>): string {
  const all: Record<string, unknown> = { ...parameters, secret: envProvider().state.signSecret }
  const text = Object.keys(all)
    .sort()
    .map((key) => key + serialize(all[key]))
    .join('')
  return bytesToHex(md5(utf8ToBytes(text.replace(/[^\p{L}\p{N}]/gu, ''))))
}

/** Milliseconds by which a phone's clock may differ without any server minding it. */
const TOLERANCE = 60_000

let last = 0
/**
 * The server's time, another one for each request: of two equal ones, each is answered. By slow replies that time goes
 * back a little.
 */
function nextTimestamp(): number {
  const now = serverNow()
  last = last >= now && last < now + TOLERANCE ? last + 1 : now
  return last
}

/**
 * Signs each request with the server's time, and follows the clock that replies carry. What was refused before that
 * time was known is asked once more.
 */
export const signingStage: Stage = async (request, next) => {
  const parameters = JSON.parse(JSON.stringify((request.method === 'GET' ? request.query : request.body) ?? {}))
  const send = async () => {
    const v = `${nextTimestamp()}`
    const reply = await next({ ...request, headers: { ...request.headers, v, b: generateSign({ ...parameters, v }) } })
    followServer(reply.headers.get('v'))
    return reply
  }
  const clockOffset = () => serverNow() - Date.now()
  const before = clockOffset()
  const wasClockWrong = () => Math.abs(clockOffset() - before) > TOLERANCE
  try {
    const reply = await send()
    if (!wasClockWrong() || (reply.body as { code?: number }).code === ReplyCode.success) return reply
  } catch (error) {
    const reply = error instanceof HttpError ? error.reply : undefined
    const time = reply?.headers.get('v')
    if (time) followServer(time)
    if (!reply || !wasClockWrong() || reply.status >= 500) throw error
  }
  return send()
}
