import { expect, test } from 'vitest'
import { open, seal } from '../../peer/seal'
import { CryptUtil } from './crypt_util'

test.each(['', '123456', 'é "quoted" ÿ'])('"%s" is opened by the server, and the server’s token here', async (text) => {
  const token = await CryptUtil.encrypt(text)
  expect(token).toHaveLength(120 + 2 * text.length)
  expect(token).not.toBe(await CryptUtil.encrypt(text))
  expect(open(token)).toBe(text)
  expect(await CryptUtil.decrypt(seal(text).toUpperCase())).toBe(text)
})

test.each([
  ['a changed text', (token: string) => token.slice(0, -1) + (token.endsWith('0') ? '1' : '0')],
  ['a short token', (token: string) => token.slice(0, 100)],
  ['an odd digit', (token: string) => `${token}a`],
  ['another letter', (token: string) => `${token.slice(0, -2)}xy`],
])('%s is refused', async (_, spoil) => {
  await expect(CryptUtil.decrypt(spoil(await CryptUtil.encrypt('secret')))).rejects.toThrow()
})

test('a password of Arabic digits is sealed as the server knows it', async () => {
  expect(open(await CryptUtil.encrypt('١٢٣٤٥٦'))).toBe('abcdef')
})
