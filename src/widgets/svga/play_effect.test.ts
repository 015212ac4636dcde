// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { playEffect } from './play_effect'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('an effect whose file never comes ends after half a minute', async () => {
  vi.spyOn(VomoResLoader, 'load').mockReturnValue(new Promise(() => {}))
  const play = playEffect(
    { src: 'http://files.test/a.svga' },
    document.createElement('div'),
    new AbortController().signal,
  )
  const failure = expect(play).rejects.toThrow('too long')
  await vi.advanceTimersByTimeAsync(29_999)
  expect(vi.getTimerCount()).toBe(1)
  await vi.advanceTimersByTimeAsync(1)
  await failure
})
