// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { ignoreStrayTaps } from './ignore_stray_taps'

test('a button that spends something ignores taps until it has been in its place for a moment', () => {
  vi.useFakeTimers()
  document.body.innerHTML = '<main><button></button></main>'
  const [page, button] = [document.querySelector('main')!, document.querySelector('button')!]
  const spend = vi.fn()
  page.onclick = spend
  const spendsAfter = (milliseconds: number, detail = 1) => {
    vi.advanceTimersByTime(milliseconds)
    spend.mockClear()
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }))
    return spend.mock.calls.length === 1
  }
  const place = vi.spyOn(button, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 600, 60, 30))

  const instead = vi.fn()
  const end = ignoreStrayTaps(button, instead)
  expect([spendsAfter(300), spendsAfter(200), spendsAfter(0)]).toEqual([false, true, true])
  place.mockReturnValue(new DOMRect(100, 500, 60, 30))
  expect([spendsAfter(0), spendsAfter(300), spendsAfter(200)]).toEqual([false, false, true])
  page.ariaHidden = 'true' // a dialog is above the page
  vi.advanceTimersByTime(1000)
  page.ariaHidden = null
  expect([spendsAfter(200), spendsAfter(0, 0), spendsAfter(300)]).toEqual([false, true, true])
  expect(instead).toHaveBeenCalledTimes(4)
  end?.()
  vi.useRealTimers()
})
