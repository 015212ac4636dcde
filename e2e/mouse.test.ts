import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from './kit/open'

const desktop = { uid: 1001, hasMouse: true }

/** Drags the mouse from the middle of an element, or from `above` pixels below its top edge. */
async function draw(page: Page, from: Locator, way: readonly [number, number], above = 0) {
  const { x, y, width, height } = (await from.boundingBox())!
  const [left, top] = [x + width / 2, y + (above || height / 2)]
  await page.mouse.move(left, top)
  await page.mouse.down()
  await page.mouse.move(left + way[0], top + way[1], { steps: 5 })
  await page.mouse.up()
}

test('a row that is wider than the phone can be dragged with the mouse, and its items can be clicked', async () => {
  const page = await open('/main', desktop)
  const egypt = page.getByRole('tab', { name: 'Egypt' })
  const before = (await egypt.boundingBox())!.x
  await draw(page, egypt, [-60, 0])
  expect((await egypt.boundingBox())!.x).toBeCloseTo(before - 60, 0)
  expect(await egypt.getAttribute('aria-selected')).toBe('false')
  await egypt.click()
  await expect.poll(() => egypt.getAttribute('aria-selected')).toBe('true')
})

test('a banner no longer follows the mouse after the button was released outside it', async () => {
  const page = await open('/main', desktop)
  const banners = page.getByRole('group', { name: /^1 \/ \d/ }).first()
  await draw(page, banners, [0, -8], 4)
  await banners.hover({ position: { x: 40, y: 40 } })
  await banners.hover({ position: { x: 140, y: 40 } })
  const places = await banners.locator('> *').evaluateAll((slides) => slides.map((slide) => slide.style.translate))
  expect(places.filter((place) => Number.parseFloat(place) % 100)).toEqual([])
})

test('the Enter key sends a private message, and starts a new line with Shift', async () => {
  const page = await open('/main/p2p-chat?target-u-i-d=1002&is-on-room=false', desktop)
  const field = page.getByPlaceholder('Write a message')
  await field.pressSequentially('One')
  await field.press('Shift+Enter')
  await field.pressSequentially('Two')
  await field.press('Enter')
  await page.getByText('One\nTwo').last().waitFor()
  await expect.poll(() => field.inputValue()).toBe('')
})

test('the mouse wheel zooms a photo', async () => {
  const photo = encodeURIComponent(`${peer.origin}/demo/covers/stage.webp`)
  const page = await open(`/main/photo-preview?image-urls=${photo}`, desktop)
  const picture = page.locator(`img[src^="${peer.origin}/demo"]`).last()
  const width = async () => (await picture.boundingBox())!.width
  const before = await width()
  await picture.hover()
  await page.mouse.wheel(0, -400)
  await expect.poll(width).toBeGreaterThan(2 * before)
})
