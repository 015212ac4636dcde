import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js'
import { md5 } from '@noble/hashes/legacy.js'
import { envProvider } from '#/config/env'
import { serverNow, syncServerClock } from '#/utils/server_clock'
import { HttpError, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

/** Converts a value to the text that is signed. It has no brackets and commas, as only letters and digits count. */
const serialize = (value: unknown): string =>
  typeof value === 'object' && value
    ? Object.entries(value)
        .map(([key, item]) => (Array.isArray(value) ? serialize(item) : key + serialize(item)))
        .join('')
    : `${value}`

/** Returns the signature of a request: the MD5 digest of its parameters, sorted by name, and the shared secret. */
export function generateSign(parameters: Readonly<Record<string, unknown>>): string {
  const all: Record<string, unknown> = { ...parameters, secret: envProvider().state.signSecret }
  const text = Object.keys(all)
    .sort()
    .map((key) => key + serialize(all[key]))
    .join('')
  return bytesToHex(md5(utf8ToBytes(text.replace(/[^\p{L}\p{N}]/gu, ''))))
}

/** Largest difference between the time in a request and the server's clock that the server accepts, in milliseconds. */
const TOLERANCE = 60_000

let last = 0
/**
 * Returns the server's time, but never the same value twice: the server would take two requests with the same signature
 * for one. If the estimated time is up to a minute behind the last value, this returns the last value plus 1.
 */
function nextTimestamp(): number {
  const now = serverNow()
  last = last >= now && last < now + TOLERANCE ? last + 1 : now
  return last
}

/**
 * Signs each request. The signature includes the server's time, which is learned from the header `v` of responses. If a
 * request was rejected and the estimated time was wrong by more than a minute, it is sent again with the right time.
 */
export const signingStage: Stage = async (request, next) => {
  const parameters = JSON.parse(JSON.stringify((request.method === 'GET' ? request.query : request.body) ?? {}))
  const send = async () => {
    const v = `${nextTimestamp()}`
    const reply = await next({ ...request, headers: { ...request.headers, v, b: generateSign({ ...parameters, v }) } })
    syncServerClock(reply.headers.get('v'))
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
    if (time) syncServerClock(time)
    if (!reply || !wasClockWrong() || reply.status >= 500) throw error
  }
  return send()
}
