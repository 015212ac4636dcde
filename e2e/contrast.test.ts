import { expect, test } from 'vitest'
import { faintTexts } from './kit/contrast'
import { open } from './kit/open'

const ANA = 1001
const pages = [
  '/main',
  '/main/rank',
  '/main/me-store',
  '/main/level',
  '/main/me-wallet',
  '/main/daily-reward',
  '/main/me-vip',
  '/main/me-aristocracy',
  '/main/me-badge',
  '/main/me-edit',
  '/main/setting',
]

test.each(pages)('all texts on %s have enough contrast', async (location) => {
  const page = await open(location, { uid: ANA })
  await page.locator('h1:visible, h2:visible').first().waitFor()
  await page.waitForLoadState('networkidle')
  expect(await faintTexts(page)).toEqual([])
})
