// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { TapLimit, tap } from './tap'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['one in half a second', new TapLimit(1, 500), [0, 200, 600], [true, false, true]],
  ['one in a second', new TapLimit(1, 1000), [0, 500, 1100], [true, false, true]],
  ['two in three seconds', new TapLimit(2, 3000), [0, 500, 1000, 2500, 3100], [true, true, false, false, true]],
])('quick taps are limited to %s', (_, limit, times, passing) => {
  const start = performance.now()
  const passed = times.map((time) => {
    vi.advanceTimersByTime(start + time - performance.now())
    return limit.canClick()
  })
  expect(passed).toEqual(passing)
})

test('of nested buttons, only the innermost reacts to a tap or the Enter key', () => {
  const taps: string[] = []
  const toast = vi.spyOn(overlay, 'toast')
  const log = (name: string) => () => void taps.push(name)
  const root = createRoot(document.body)
  flushSync(() =>
    root.render(
      <div id="row" {...tap(log('row'))}>
        <i id="name" />
        <button id="follow" onClick={log('follow')} />
        <i id="avatar" {...tap(log('avatar'), { limit: [1, 500], tip: 'Too fast' })} />
      </div>,
    ),
  )
  for (const id of ['name', 'follow', 'avatar', 'avatar']) document.getElementById(id)!.click()
  const key = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })
  document.getElementById('row')!.dispatchEvent(key)
  document.getElementById('follow')!.dispatchEvent(key)
  expect(taps).toEqual(['row', 'follow', 'avatar', 'row'])
  expect(toast.mock.calls.map(([text]) => text)).toEqual(['Too fast'])
  root.unmount()
})
