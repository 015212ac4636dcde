// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { isEffectPlayingProvider } from '#/overlay/is_effect_playing'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { HOUR } from './time'
import { whenUserIsFree } from './when_user_is_free'

vi.useFakeTimers()
afterEach(() => overlay.dismissAll())

const shown = () => overlay.state.dialogs.map(({ content }) => content)
const prompt = async (name: string, path?: string) => {
  await whenUserIsFree(path)
  void overlay.show(name)
}

test('pop-ups open one after the other, each after the user has seen the page for a second', async () => {
  router.go('/main')
  void prompt('home', '/main')
  void prompt('badge')
  await vi.advanceTimersByTimeAsync(900)
  router.go('/main/level')
  await vi.advanceTimersByTimeAsync(900)
  expect(shown()).toEqual([])
  await vi.advanceTimersByTimeAsync(200)
  expect(shown()).toEqual(['badge'])
  router.go('/main')
  overlay.dismiss()
  void prompt('late')
  await vi.runAllTimersAsync()
  expect(shown()).toEqual(['home'])
  overlay.dismiss()
  await vi.runAllTimersAsync()
  expect(shown()).toEqual(['late'])
})

test('a pop-up waits until a film has ended, but for a minute at most', async () => {
  const end = isEffectPlayingProvider().begin()
  void prompt('invitation')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(shown()).toEqual([])
  end()
  await vi.advanceTimersByTimeAsync(1100)
  expect(shown()).toEqual(['invitation'])
  overlay.dismiss()
  isEffectPlayingProvider().begin()
  void prompt('prize')
  await vi.advanceTimersByTimeAsync(70_000)
  expect(shown()).toEqual(['prize'])
})

test('a pop-up waits until the window is visible', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  void prompt('room')
  await vi.advanceTimersByTimeAsync(HOUR)
  expect(shown()).toEqual([])
  hidden.mockRestore()
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(1100)
  expect(shown()).toEqual(['room'])
})

test('a pop-up that is waiting when the user signs out never opens', async () => {
  authenticationIsLoginProvider().state = true
  void prompt('welcome')
  authenticationIsLoginProvider().state = false
  await vi.runAllTimersAsync()
  expect(shown()).toEqual([])
})
