// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { Lens, type LensInfo } from '#/platform/media/lens'
import { router } from '#/router/app_router'
import { StateObject } from '#/state/state_object'
import { wait } from '#/utils/wait'
import { cameraPickerStateProvider } from './camera_picker_state'

const cameras: readonly LensInfo[] = [
  { deviceId: 'a', facing: 'back' },
  { deviceId: 'b', facing: 'front' },
]
const lensOf = (info = cameras[0]!) =>
  ({
    info,
    abilities: {},
    setMicrophone: async () => {},
    film: () => async () => new Blob(['film']),
    takePicture: async () => new Blob([], { type: `picture/${info.facing}` }),
    close: vi.fn(),
  }) as unknown as Lens

let shown: { type: number; files: readonly Blob[] }[]
beforeEach(() => {
  vi.useFakeTimers()
  shown = []
  vi.spyOn(Lens, 'list').mockResolvedValue(cameras)
  vi.spyOn(router, 'push').mockImplementation(async (page) => {
    shown.push((page as { props: (typeof shown)[0] }).props)
    return undefined
  })
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

async function start() {
  const opened: Lens[] = []
  vi.spyOn(Lens, 'open').mockImplementation(async (wanted) => {
    const lens = lensOf(wanted)
    opened.push(lens)
    return lens
  })
  const camera = cameraPickerStateProvider(0)
  const leave = camera.listen()
  await vi.advanceTimersByTimeAsync(1)
  return { camera, leave, opened }
}

test('a camera that opens after its page was closed is closed at once', async () => {
  const lens = lensOf()
  vi.spyOn(Lens, 'open').mockImplementation(() => wait(100).then(() => lens))
  const leave = cameraPickerStateProvider(0).listen()
  await vi.advanceTimersByTimeAsync(1)
  leave()
  await vi.advanceTimersByTimeAsync(50)
  expect(lens.close).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(50)
  expect(lens.close).toHaveBeenCalled()
})

test('a video ends on release or after 15 seconds, and is discarded if it is shorter than a second', async () => {
  const { camera } = await start()
  await camera.setCaptureMode(MomentType.video)
  for (const [milliseconds, films] of [
    [900, 0],
    [1100, 1],
    [15_100, 2],
  ] as const) {
    camera.startRecordingVideo()
    await vi.advanceTimersByTimeAsync(milliseconds)
    expect(camera.state.isRecording).toBe(milliseconds < 15_000)
    await camera.stopRecordingVideo()
    expect(shown).toHaveLength(films)
  }
  expect(camera.state).toMatchObject({ captureBusy: false, isRecording: false })
})

test('if the front camera is in use, the back camera stays open and a pair has only one picture', async () => {
  const { camera } = await start()
  vi.mocked(Lens.open).mockImplementation(async (wanted) => {
    if (wanted?.facing === 'front') throw new DOMException('in use', 'NotReadableError')
    return lensOf(wanted)
  })
  await camera.switchCameras()
  expect(camera.state.lens?.info.facing).toBe('back')
  await camera.setCaptureMode(MomentType.pair)
  const taking = camera.takePicture()
  await vi.advanceTimersByTimeAsync(1000)
  await taking
  expect(shown.map(({ type, files }) => [type, files.length])).toEqual([[MomentType.picture, 1]])

  vi.mocked(Lens.open).mockRejectedValue(new DOMException('in use', 'NotReadableError'))
  await camera.initCameras()
  expect(camera.state).toMatchObject({ lens: undefined, hasFailed: true })
})

test('a pair is taken with both cameras, one after the other', async () => {
  const { camera, opened } = await start()
  await camera.setCaptureMode(MomentType.pair)
  const taking = camera.takePicture()
  void camera.takePicture() // a second tap is ignored
  void camera.switchCameras() // and the cameras can't be switched meanwhile
  await vi.advanceTimersByTimeAsync(1000)
  await taking
  expect(opened.map(({ info }) => info.facing)).toEqual(['back', 'front', 'back'])
  expect(opened.slice(0, 2).every(({ close }) => vi.mocked(close).mock.calls.length > 0)).toBe(true)
  expect(shown).toHaveLength(1)
  expect(shown[0]!.files.map(({ type }) => type)).toEqual(['picture/back', 'picture/front'])
})
