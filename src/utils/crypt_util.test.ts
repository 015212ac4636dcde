import { expect, test } from 'vitest'
import { decrypt, encrypt } from '../../peer/seal'
import { CryptUtil } from './crypt_util'

test.each(['', '123456', 'é "quoted" ÿ'])(
  'the server decrypts "%s" from our token, and we decrypt it from the server’s token',
  async (text) => {
    const token = await CryptUtil.encrypt(text)
    expect(token).toHaveLength(120 + 2 * text.length)
    expect(token).not.toBe(await CryptUtil.encrypt(text))
    expect(decrypt(token)).toBe(text)
    expect(await CryptUtil.decrypt(encrypt(text).toUpperCase())).toBe(text)
  },
)

test.each([
  ['a changed token', (token: string) => token.slice(0, -1) + (token.endsWith('0') ? '1' : '0')],
  ['a token that is too short', (token: string) => token.slice(0, 100)],
  ['a token with an odd number of digits', (token: string) => `${token}a`],
  ['a token with other letters than a to f', (token: string) => `${token.slice(0, -2)}xy`],
])('%s can’t be decrypted', async (_, spoil) => {
  await expect(CryptUtil.decrypt(spoil(await CryptUtil.encrypt('secret')))).rejects.toThrow()
})

test('of a password in Arabic digits only the low bytes are encrypted, as the server expects', async () => {
  expect(decrypt(await CryptUtil.encrypt('١٢٣٤٥٦'))).toBe('abcdef')
})
