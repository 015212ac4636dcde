import { chacha20poly1305 } from '@noble/ciphers/chacha.js'
import { bytesToHex, hexToBytes, randomBytes } from '@noble/ciphers/utils.js'

/** Bytes. */
const KEY = 32
const NONCE = 12
const TAG = 16

/** Seals short texts into tokens that carry their own key: key, nonce, tag and text in hexadecimal. */
export const CryptUtil = {
  /** Only characters up to 255 stay what they are. */
  canEncrypt: (text: string): boolean => !/[\u0100-\uffff]/.test(text),

  /** Of other characters only the low byte is sealed: that is how the server knows old passwords. */
  async encrypt(text: string): Promise<string> {
    const bytes = Uint8Array.from(text, (character) => character.charCodeAt(0))
    const key = randomBytes(KEY)
    const nonce = randomBytes(NONCE)
    const sealed = chacha20poly1305(key, nonce).encrypt(bytes)
    return [key, nonce, sealed.slice(-TAG), sealed.slice(0, -TAG)].map(bytesToHex).join('')
  },

  /** Seals JSON, whose other characters can be written as escapes. */
  encryptJson: (json: unknown): Promise<string> =>
    CryptUtil.encrypt(
      JSON.stringify(json).replace(/[\u0100-\uffff]/g, (c) => `\\u${c.charCodeAt(0).toString(16).padStart(4, '0')}`),
    ),

  async decrypt(token: string): Promise<string> {
    const bytes = hexToBytes(token)
    if (bytes.length < KEY + NONCE + TAG) throw new RangeError('The token is too short')
    const [key, nonce, tag, text] = [0, KEY, KEY + NONCE, KEY + NONCE + TAG].map((start, i, starts) =>
      bytes.subarray(start, starts[i + 1]),
    ) as [Uint8Array, Uint8Array, Uint8Array, Uint8Array]
    const opened = chacha20poly1305(key, nonce).decrypt(new Uint8Array([...text, ...tag]))
    return String.fromCharCode(...opened)
  },
}
