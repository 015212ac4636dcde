import { expect, test } from 'vitest'
import { canShowPrizeNotification } from './addressee'

test.each<[string | null, string[] | null, boolean]>([
  ['SA', ['sa', 'ae'], true],
  ['eg', ['SA'], false],
  ['SA', ['SA '], false],
  ['SA', [], true],
  ['SA', null, true],
  ['', ['AE'], true],
  [null, ['AE'], true],
])('whether a user from %s sees a notice for the countries %j: %s', (countryCode, countryCodes, isShown) =>
  expect(canShowPrizeNotification({ countryCodes }, countryCode)).toBe(isShown),
)
