// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import * as pictures from './picture_film'
import { playEffect } from './play_effect'

let isInSight: boolean
beforeEach(() => {
  vi.useFakeTimers()
  isInSight = true
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(readonly hear: (changes: object[]) => void) {}
      observe = () => this.hear([{ isIntersecting: isInSight }])
      disconnect() {}
    },
  )
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const play = (src: string | Blob) =>
  playEffect({ src }, document.createElement('div'), new AbortController().signal).then(() => performance.now())

test('an effect whose file never loads fails after 30 seconds', async () => {
  vi.spyOn(VomoResLoader, 'load').mockReturnValue(new Promise(() => {}))
  const failure = expect(play('http://files.test/a.svga')).rejects.toThrow('too long')
  await vi.advanceTimersByTimeAsync(29_999)
  expect(vi.getTimerCount()).toBe(1)
  await vi.advanceTimersByTimeAsync(1)
  await failure
})

const SECOND = 1000
/**
 * Plays an effect of one second with ten frames. Each frame except the first takes `drawing` milliseconds to draw.
 * Returns the numbers of the drawn frames, and the duration in milliseconds.
 */
async function playTenPictures(drawing: number) {
  const drawn = new Set<number>()
  const draw = async (time: number) => {
    if (time) await new Promise((end) => setTimeout(end, drawing))
    drawn.add(Math.floor(time / 100))
  }
  const film = { view: document.createElement('canvas'), duration: SECOND, rate: 10, draw, close() {} }
  vi.spyOn(pictures, 'openPicture').mockResolvedValue(film)
  const start = performance.now()
  const end = play(new Blob(['film']))
  await vi.advanceTimersByTimeAsync(60 * SECOND)
  return { drawn: [...drawn], took: (await end) - start }
}

test.each([
  ['a fast phone', 5, 10, 1],
  ['a slow phone', 900, 5, 4],
  ['a phone that stops drawing', 1e9, 1, 11],
])('on %s (%d ms per frame), an effect of 10 frames shows %d in %d s', async (_, drawing, pictures, seconds) => {
  const { drawn, took } = await playTenPictures(drawing)
  expect(drawn).toHaveLength(pictures)
  expect(took).toBeCloseTo(seconds * SECOND, -3)
})

test('an effect out of view ends on time, and only its first and last frame are drawn', async () => {
  isInSight = false
  const { drawn, took } = await playTenPictures(5)
  expect(drawn).toEqual([0, 9])
  expect(took).toBeCloseTo(SECOND, -2)
})
