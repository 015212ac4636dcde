import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { assetTypes } from '../../scripts/list_assets'

test('the list of assets is up to date (else: npm run assets)', () => {
  expect(readFileSync(`${import.meta.dirname}/assets.ts`, 'utf8')).toBe(assetTypes())
})
