import { afterEach, expect, test, vi } from 'vitest'
import { fetchByPhone } from './phone_network'

afterEach(() => vi.unstubAllGlobals())

/** Has the phone answer in these pieces. */
function answer(status: number, headers: object, ...pieces: string[]) {
  const nativeCallback = (_: string, __: string, ___: object, hear: (piece: object) => void) =>
    pieces.forEach((piece, i) => hear({ status, headers, bytes: btoa(piece), isLast: i === pieces.length - 1 }))
  vi.stubGlobal('window', { Capacitor: { nativeCallback } })
}

test('a file comes whole, whatever letters its server puts into the headers', async () => {
  answer(200, { 'Content-Type': 'video/mp4', 'Content-Disposition': 'attachment; filename="هدية.mp4"' }, 'ab', 'cd')
  const file = await fetchByPhone('https://files.test/gift')
  expect([file.headers.get('content-type'), await file.text()]).toEqual(['video/mp4', 'abcd'])
})

test('an answer that is none fails at once', async () => {
  answer(-1, {}, '')
  await expect(fetchByPhone('https://files.test/gift')).rejects.toThrow(RangeError)
})
