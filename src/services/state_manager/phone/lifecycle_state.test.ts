// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { lifecycleStateProvider } from './lifecycle_state'

afterEach(() => StateObject.reset())

test('listeners get each lifecycle state in order, and see the flags from before the change', () => {
  const hidden = vi.spyOn(document, 'hidden', 'get')
  const turn = (isHidden: boolean) => {
    hidden.mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  const heard: unknown[] = []
  const lifecycle = lifecycleStateProvider()
  lifecycle.listen((state) => heard.push([state, lifecycle.isInactive, lifecycle.isHidden]))
  turn(true)
  expect(lifecycle.isInBackground).toBe(true)
  turn(false)
  expect(lifecycle.isInBackground).toBe(false)
  expect(heard).toEqual([
    ['inactive', false, false],
    ['hidden', true, false],
    ['paused', true, true],
    ['resumed', true, true],
  ])
})
