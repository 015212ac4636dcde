/*
 * Uploads small files with `objectStorage.put` to a local peer server that runs for the whole
 * file, and checks when an upload succeeds, is retried or is refused. Each test first gets its own
 * credentials from the peer as user 1001. The clock offset and the peer are shared state, so both
 * are reset after each test.
 */
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { UploadParam } from '#/model/common/upload_param'
import { syncServerClock } from '#/utils/server_clock'
import { startPeer } from '../../peer/server'
import { network } from './network'
import { objectStorage } from './object_storage'

const peer = await startPeer()
afterAll(peer.stop)
const { signal } = new AbortController()

afterEach(() => {
  syncServerClock(null)
  peer.reset()
})

test('an upload uses the time of the server, so the clock of the phone may be wrong', async () => {
  peer.shiftClock(86_400_000)
  const credentials = UploadParam.fromJson(await peer.as(1001, 'GET /api/resource/header-upload-param'))
  // Each call signs again with the current `serverNow()`, so the second attempt can succeed with
  // the same credentials.
  const store = () => objectStorage.put(credentials, credentials.path, new Blob(['picture']), signal)
  await expect(store()).rejects.toThrow('403')
  syncServerClock(`${Date.now() + 86_400_000}`) // each response of the API does this
  await store()
})

test('an upload is retried after a network error or a server error', async () => {
  const credentials = UploadParam.fromJson(await peer.as(1001, 'GET /api/resource/header-upload-param'))
  const { setTimeout } = globalThis
  // Uses the `setTimeout` saved above, since the stubbed global would call this function again
  // without end. A delay of 1000 ms becomes 50 ms.
  const sooner = (run: () => void, time: number, ...more: []) => setTimeout(run, time / 20, ...more)
  vi.stubGlobal('setTimeout', sooner)
  const fetch = vi.spyOn(network, 'fetch')
  // Only two calls are mocked. The third reaches the peer, and it is the last attempt that
  // `DELAYS` permits.
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValueOnce(new Response('', { status: 503 }))
  await objectStorage.put(credentials, credentials.path, new Blob(['picture']), signal)
  expect(fetch).toHaveBeenCalledTimes(3)
  vi.unstubAllGlobals()
})

test('an upload with invalid credentials is refused', async () => {
  const credentials = UploadParam.fromJson(await peer.as(1001, 'GET /api/resource/header-upload-param'))
  const path = `${credentials.path}.webp`
  await objectStorage.put(credentials, path, new Blob(['picture'], { type: 'image/webp' }), signal)
  expect(await (await fetch(`${credentials.domain}/${path}`)).text()).toBe('picture')
  const forged = credentials.copyWith({ accessKeySecret: 'guessed' })
  await expect(objectStorage.put(forged, path, new Blob(['other']), signal)).rejects.toThrow('403')
})
