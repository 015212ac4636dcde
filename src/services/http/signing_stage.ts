import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { envProvider } from '../../config/env'
import type { Stage } from './http_client'

/** The text of a value as the server writes it. Only letters and digits will count. */
const flat = (value: unknown): string =>
  typeof value === 'object' && value
    ? Object.entries(value)
        .map(([key, item]) => (Array.isArray(value) ? flat(item) : key + flat(item)))
        .join('')
    : `${value}`

/** The digest of a request's parameters with the shared secret among them. */
export function generateSign(parameters: Readonly<Record<string, unknown>>): string {
  const all: Record<string, unknown> = { ...parameters, secret: envProvider().state.signSecret }
  const text = Object.keys(all)
    .sort()
    .map((key) => key + flat(all[key]))
    .join('')
  return bytesToHex(md5(utf8ToBytes(text.replace(/[^\p{L}\p{N}]/gu, ''))))
}

/** How far the server's clock is ahead of the phone's. */
let ahead = 0
/** The server's clock, in milliseconds. */
export const serverNow = (): number => Date.now() + ahead

/** Signs each request with the server's time, and follows the clock that replies carry. */
export const signingStage: Stage = async (request, next) => {
  const v = `${serverNow()}`
  const parameters = JSON.parse(JSON.stringify((request.method === 'GET' ? request.query : request.body) ?? {}))
  const reply = await next({ ...request, headers: { ...request.headers, v, b: generateSign({ ...parameters, v }) } })
  const time = reply.headers.get('v')
  ahead = time === null ? 0 : (Number.parseInt(time) || 0) - Date.now()
  return reply
}
