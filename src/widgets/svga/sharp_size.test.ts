import { expect, test } from 'vitest'
import { sharpSize } from './sharp_size'

const screen = { width: 750, height: 1624 }

test('an effect is drawn in the size of the screen, but not larger than in its file', () => {
  expect(sharpSize({ width: 1500, height: 3248 }, screen)).toEqual(screen)
  expect(sharpSize({ width: 300, height: 300 }, screen)).toEqual({ width: 300, height: 300 })
})

test.each([
  [740, 60_000],
  [60_000, 1600],
  [1e9, 1],
])('the canvas has a limited size for an effect that claims to have %d × %d pixels', (width, height) => {
  const size = sharpSize({ width, height }, screen)
  expect(Math.max(size.width, size.height)).toBeLessThanOrEqual(4096)
})
