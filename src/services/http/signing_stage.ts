import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js'
import { md5 } from '@noble/hashes/legacy.js'
import { envProvider } from '#/config/env'
import { followServer, serverNow } from '#/utils/server_clock'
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

/** Signs each request with the server's time, and follows the clock that replies carry. */
export const signingStage: Stage = async (request, next) => {
  const v = `${serverNow()}`
  const parameters = JSON.parse(JSON.stringify((request.method === 'GET' ? request.query : request.body) ?? {}))
  const reply = await next({ ...request, headers: { ...request.headers, v, b: generateSign({ ...parameters, v }) } })
  followServer(reply.headers.get('v'))
  return reply
}
