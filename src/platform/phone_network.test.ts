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

test('a film is handed to the phone piece by piece', async () => {
  const film = new Uint8Array(1_200_000).map((_, i) => i % 251)
  const pieces: Buffer[] = []
  const take = (piece: { upload: string; body: string }) => pieces.push(Buffer.from(piece.body, 'base64'))
  answer(200, {}, '')
  Object.assign(window.Capacitor!, { nativePromise: async (_: string, __: string, piece: never) => take(piece) })
  const { nativeCallback } = window.Capacitor!
  window.Capacitor!.nativeCallback = (...call) => {
    take(call[2] as never)
    return nativeCallback(...call)
  }
  await fetchByPhone('https://files.test/film', { method: 'PUT', body: new Blob([film]) })
  expect(pieces.map(({ length }) => length)).toEqual([1_048_576, 151_424])
  expect(Buffer.concat(pieces).equals(film)).toBe(true)
}, 30_000)
