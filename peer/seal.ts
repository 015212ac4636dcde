import { createCipheriv, createDecipheriv, createHash, createHmac, randomBytes } from 'node:crypto'

/** Creates a token for one user and one purpose. A random text in `own` makes it different from all others. */
export const createToken = (uid: number, use: string, own = '') =>
  `${uid}.${own}.${createHmac('sha256', 'local').update(`${uid} ${use} ${own}`).digest('hex').slice(0, 24)}`
export function holder(token: string, use: string): number | undefined {
  const [uid, own] = token.split('.')
  return createToken(Number(uid), use, own) === token ? Number(uid) : undefined
}
/** Returns two tokens: one for a separate connection, and one for a channel on it. */
export const pass = (uid: number, channel: string) => `${createToken(uid, 'link')} ${createToken(uid, channel)}`

/** Encrypts a password for a request. The result is hexadecimal: key, nonce, tag and text. */
export function encrypt(text: string): string {
  const [key, nonce] = [randomBytes(32), randomBytes(12)]
  const box = createCipheriv('chacha20-poly1305', key, nonce, { authTagLength: 16 })
  const sealed = Buffer.concat([box.update(text, 'latin1'), box.final()])
  return Buffer.concat([key, nonce, box.getAuthTag(), sealed]).toString('hex')
}
export function decrypt(sealed: string): string {
  const bytes = Buffer.from(sealed, 'hex')
  const box = createDecipheriv('chacha20-poly1305', bytes.subarray(0, 32), bytes.subarray(32, 44), {
    authTagLength: 16,
  })
  box.setAuthTag(bytes.subarray(44, 60))
  return box.update(bytes.subarray(60), undefined, 'latin1') + box.final('latin1')
}

/**
 * Returns the signature of a request: the MD5 digest of its parameters, including the time and the secret. Only letters
 * and digits count.
 */
export function sign(params: Record<string, unknown>): string {
  const text = Object.keys(params)
    .sort()
    .map((key) => key + flat(params[key]))
    .join('')
  return createHash('md5')
    .update(text.replace(/[^\p{L}\p{N}]/gu, ''))
    .digest('hex')
}
const flat = (value: unknown): string =>
  Array.isArray(value)
    ? value.map(flat).join('')
    : value && typeof value === 'object'
      ? Object.entries(value)
          .map(([key, item]) => key + flat(item))
          .join('')
      : `${value}`
/** Parses JSON, but keeps numbers as they are written, because 2.0 and 2 have different signatures. */
export const exactJson = (json: string): object =>
  JSON.parse(json.replace(/"(?:[^"\\]|\\.)*"|-?\d[\d.eE+-]*/g, (part) => (part.startsWith('"') ? part : `"${part}"`)))
