// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { isEffectPlayingProvider } from '#/overlay/is_effect_playing'
import { VomoEffectPlayer } from './vomo_effect_player'

let end: (() => void) | undefined
vi.mock('./play_effect', () => ({
  playEffect: () =>
    new Promise<void>((resolve) => {
      end = resolve
    }),
}))
vi.stubGlobal(
  'IntersectionObserver',
  class {
    constructor(readonly hear: (changes: object[]) => void) {}
    observe = () => this.hear([{ isIntersecting: true }])
    disconnect() {}
  },
)
vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockImplementation(function (this: HTMLElement) {
  return this.classList.contains('small') ? 60 : 375
})

const phone = Object.assign(document.createElement('div'), { className: 'phone' })
const root = createRoot(phone)
afterEach(() => {
  flushSync(() => root.render(null))
  end = undefined
})

test.each([
  ['an effect that fills the screen', true, {}],
  ['a small effect', false, { className: 'small' }],
  ['a loop in the background of a page', false, { loop: true }],
])('pop-ups wait while %s plays: %s', async (_, isWaiting, props) => {
  const onComplete = vi.fn()
  flushSync(() => root.render(<VomoEffectPlayer src="a.svga" onComplete={onComplete} {...props} />))
  await vi.waitFor(() => expect(end).toBeDefined())
  expect(isEffectPlayingProvider().state).toBe(isWaiting)
  end!()
  await vi.waitFor(() => expect(onComplete).toHaveBeenCalledOnce())
  expect(isEffectPlayingProvider().state).toBe(false)
})
