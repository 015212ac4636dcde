// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { LazyRow } from './lazy_row'

test('rows at the start of a long list render at once, others when they come near the screen', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('ContentVisibilityAutoStateChangeEvent', Event)
  const list = document.createElement('ul')
  const rows = Array.from({ length: 100 }, (_, i) => (
    <LazyRow key={i} index={i} className="h-80">
      {i}
    </LazyRow>
  ))
  await act(() => createRoot(list).render(rows))
  expect(list.textContent).toBe('01234567891011')
  const change = Object.assign(new Event('contentvisibilityautostatechange'), { skipped: false })
  await act(() => void list.children[50]!.dispatchEvent(change))
  expect(list.textContent).toBe('0123456789101150')
})
