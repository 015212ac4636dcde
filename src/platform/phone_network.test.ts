/*
 * Tests the requests that native code sends, with a stubbed `window.Capacitor` in place of the
 * phone. `answer` installs the stub and sets the response; `listen` then wraps that stub to record
 * calls, so it must run second. The stub is removed after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fetchByPhone, findHost } from './phone_network'

afterEach(() => vi.unstubAllGlobals())

/** Mocks the phone: it sends a response in these parts. */
function answer(status: number, headers: object, ...pieces: string[]) {
  // Responds synchronously, within the call itself. Without `pieces` it never responds, so the
  // request stays open.
  const nativeCallback = (_: string, __: string, ___: object, hear: (piece: object) => void) =>
    pieces.forEach((piece, i) => hear({ status, headers, bytes: btoa(piece), isLast: i === pieces.length - 1 }))
  vi.stubGlobal('window', { Capacitor: { nativeCallback } })
}

test('a file is received completely, even if a header has Arabic letters', async () => {
  answer(200, { 'Content-Type': 'video/mp4', 'Content-Disposition': 'attachment; filename="هدية.mp4"' }, 'ab', 'cd')
  const file = await fetchByPhone('https://files.test/gift')
  expect([file.headers.get('content-type'), await file.text()]).toEqual(['video/mp4', 'abcd'])
})

test('a response with an invalid status is rejected at once', async () => {
  // `Response` throws a `RangeError` for this status inside the native callback, which must turn
  // it into a rejection.
  answer(-1, {}, '')
  await expect(fetchByPhone('https://files.test/gift')).rejects.toThrow(RangeError)
})

/** Records all calls of the native plug-in. The mock of `answer` still handles them. */
function listen(onCall = () => {}) {
  const calls: [method: string, options: { id: string; url: string; body: string }][] = []
  const { nativeCallback } = window.Capacitor!
  const hear = (_: string, method: string, options: never) => {
    calls.push([method, options])
    onCall()
  }
  // Only records the call and resolves without a value, which is enough for `store`, `cancel` and
  // `find`.
  window.Capacitor!.nativePromise = async (...call) => hear(...(call as [string, string, never])) as never
  window.Capacitor!.nativeCallback = (...call) => {
    hear(...(call as unknown as [string, string, never]))
    return nativeCallback(...call)
  }
  return calls
}

test('a large body is passed to the phone in parts', async () => {
  // The pattern repeats every 251 bytes, which doesn't divide the part size, so swapped or shifted
  // parts would be noticed.
  const film = new Uint8Array(1_200_000).map((_, i) => i % 251)
  answer(200, {}, '')
  const calls = listen()
  await fetchByPhone('https://files.test/film', { method: 'PUT', body: new Blob([film]) })
  const pieces = calls.map(([, { body }]) => Buffer.from(body, 'base64'))
  // The first part goes out by `store`, the rest with `request`: 1,200,000 - 1,048,576 = 151,424.
  expect(pieces.map(({ length }) => length)).toEqual([1_048_576, 151_424])
  expect(Buffer.concat(pieces).equals(film)).toBe(true)
}, 30_000)

test.each([1, 1_200_000])('an aborted request is cancelled on the phone, too: %i bytes', async (size) => {
  answer(200, {})
  const end = new AbortController()
  // Aborts during the first native call. With 1 byte that is `request`; with 1,200,000 bytes it is
  // `store`, and `request` is never sent.
  const calls = listen(() => end.abort())
  const film = { method: 'PUT', body: new Blob([new Uint8Array(size)]), signal: end.signal }
  await expect(fetchByPhone('https://files.test/film', film)).rejects.toThrow('aborted')
  expect(calls.map(([method]) => method)).toEqual([size === 1 ? 'request' : 'store', 'cancel'])
  expect(calls[1]![1].id).toBe(calls[0]![1].id)
})

test('a host that the phone can’t look up is found by a public name server', async () => {
  const other = { type: 5, data: 'other.test' }
  // The record of type 5 comes first, so taking the first entry without checking its type would
  // return a name.
  answer(200, {}, JSON.stringify({ Answer: [other, { type: 1, data: '203.0.113.7' }] }))
  const calls = listen()
  expect(await findHost('api.test')).toBe('203.0.113.7')
  expect(calls.at(-1)).toEqual(['find', { host: 'api.test', address: '203.0.113.7' }])
})
