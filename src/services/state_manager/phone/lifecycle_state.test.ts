// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { lifecycleStateProvider, onReturn } from './lifecycle_state'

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

test('a return is reported once, whether from another tab or window, but not from a frame of this page', () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
  const focused = vi.spyOn(document, 'hasFocus')
  const listener = vi.fn()
  onReturn(listener)
  const leaveAndReturn = (goes: 'to a tab' | 'to a window' | 'into a frame') => {
    listener.mockClear()
    focused.mockReturnValue(goes === 'into a frame')
    dispatchEvent(new Event('blur'))
    for (const isHidden of goes === 'to a tab' ? [true, false] : []) {
      hidden.mockReturnValue(isHidden)
      document.dispatchEvent(new Event('visibilitychange'))
    }
    dispatchEvent(new Event('focus'))
    return listener.mock.calls.length
  }
  expect([leaveAndReturn('to a tab'), leaveAndReturn('to a window'), leaveAndReturn('into a frame')]).toEqual([1, 1, 0])
})
