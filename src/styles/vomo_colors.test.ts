import { expect, test } from 'vitest'
import { colorFromString } from './vomo_colors'

test.each([
  ['#FF0000', '#FF0000'],
  ['80FF0000', '#FF000080'],
  ['12345', undefined],
  ['url(x)', undefined],
])('the colour %s is converted to %s', (text, color) => expect(colorFromString(text)).toBe(color))
