import type { Page } from 'playwright-core'

/** Drags a finger over the screen. Returns the function that lifts it. */
export async function drag(page: Page, [x, y]: [number, number], [dx, dy]: [number, number]) {
  const input = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x, y })
  for (let i = 1; i <= 10; i++) await touch('touchMove', { x: x + (dx * i) / 10, y: y + (dy * i) / 10 })
  return () => touch('touchEnd')
}
