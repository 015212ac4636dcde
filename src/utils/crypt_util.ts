import { chacha20poly1305 } from '@noble/ciphers/chacha.js'
import { bytesToHex, hexToBytes, randomBytes } from '@noble/ciphers/utils.js'

/** Lengths of the key, the nonce and the tag in a token, in bytes. */
const KEY = 32
const NONCE = 12
const TAG = 16

/**
 * Encrypts short texts. A token consists of the key, nonce, tag and encrypted text, as hexadecimal digits. As it
 * contains its own key, it only keeps the text from being read at a glance.
 */
export const CryptUtil = {
  /** Whether `encrypt` keeps the text intact. It supports characters up to U+00FF only. */
  canEncrypt: (text: string): boolean => !/[\u0100-\uffff]/.test(text),

  /**
   * Encrypts only the low byte of each character. Characters beyond U+00FF are damaged by this, but the server has
   * stored old passwords in the same way.
   */
  async encrypt(text: string): Promise<string> {
    const bytes = Uint8Array.from(text, (character) => character.charCodeAt(0))
    const key = randomBytes(KEY)
    const nonce = randomBytes(NONCE)
    const sealed = chacha20poly1305(key, nonce).encrypt(bytes)
    return [key, nonce, sealed.slice(-TAG), sealed.slice(0, -TAG)].map(bytesToHex).join('')
  },

  /** Encrypts a value as JSON. Characters beyond U+00FF stay intact, since they are written as `\u` escapes. */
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
