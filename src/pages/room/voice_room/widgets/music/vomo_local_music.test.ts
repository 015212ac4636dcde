// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { camera } from '#/platform/media/camera'
import { VomoScanMusic } from '#/platform/media/scan_music'
import { router } from '#/router/app_router'
import { RoomMusicMyLocalMusicPageRoute } from '#/router/routes'
import { StateObject } from '#/state/state_object'
import { vomoLocalMusicProvider } from './vomo_local_music'

const KIB = 1024
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(VomoScanMusic, 'scanMusic').mockResolvedValue(
    [
      ['limit.mp3', 100 * KIB],
      ['song.mp3', 100 * KIB + 1],
      ['video.mp4', 900 * KIB],
      ['a.b.flac', 900 * KIB],
      ['loud.MP3', 900 * KIB],
    ].map(([name, size], id) => ({ id, name: `${name}`, path: `/Music/${name}`, duration: 1, size: Number(size) })),
  )
  vi.spyOn(router, 'pages', 'get').mockReturnValue([{ route: RoomMusicMyLocalMusicPageRoute }] as never)
})
afterEach(() => {
  overlay.dismissAll()
  StateObject.reset()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function found(): Promise<readonly string[] | undefined> {
  vomoLocalMusicProvider().listen()
  await vi.advanceTimersByTimeAsync(3000)
  return vomoLocalMusicProvider().value?.map(({ name }) => name)
}

test('only files that are large enough and have the extension of a music format are found', async () => {
  expect(await found()).toEqual(['song.mp3', 'a.b.flac'])
})

test('the phone is not scanned if the user has left the page', async () => {
  vi.spyOn(router, 'pages', 'get').mockReturnValue([])
  expect(await found()).toEqual([])
  expect(VomoScanMusic.scanMusic).not.toHaveBeenCalled()
})

test.each([
  { permission: 'denied', isAllowed: false, asked: 0, isLed: true },
  { permission: 'prompt', isAllowed: false, asked: 1, isLed: true },
  { permission: 'prompt', isAllowed: true, asked: 1, isLed: false },
] as const)(
  'with the permission $permission and, if asked, the answer $isAllowed, the settings open: $isLed',
  async ({ permission, isAllowed, asked, isLed }) => {
    vi.spyOn(VomoScanMusic, 'permission').mockResolvedValue(permission)
    const ask = vi.spyOn(VomoScanMusic, 'askPermission').mockResolvedValue(isAllowed)
    const openSettings = vi.spyOn(camera, 'openSettings').mockResolvedValue()
    await found()
    overlay.state.dialogs.at(-1)?.end(true)
    await vi.advanceTimersByTimeAsync(0)
    expect([ask.mock.calls.length, openSettings.mock.calls.length]).toEqual([asked, isLed ? 1 : 0])
    expect(vomoLocalMusicProvider().value).toHaveLength(isLed ? 0 : 2)
  },
)
