import { expect, test } from 'vitest'
import { enterRoom } from './kit/enter_room'
import { open } from './kit/open'
import { unnamed } from './kit/unnamed'

test('the tab key leads round in a dialog, and a closed page gives the focus back', async () => {
  const page = await open('/main', { uid: 1001 })
  const hasFocus = (name: string) => expect.poll(() => page.locator(':focus').getAttribute('aria-label')).toBe(name)
  await page.getByRole('button', { name: 'Search' }).press('Enter')
  await page.getByRole('search').waitFor()
  await page.keyboard.press('Escape')
  await hasFocus('Search')

  await page.getByRole('button', { name: 'Countries' }).press('Enter')
  const cells = page.getByRole('dialog').getByRole('button')
  await cells.first().focus()
  await page.keyboard.press('Shift+Tab')
  await expect.poll(() => cells.last().evaluate((cell) => cell.matches(':focus'))).toBe(true)
  await page.keyboard.press('Escape')
  await hasFocus('Countries')
})

test('who opens a sheet by a tap sees no ring when it closes, though he has typed there', async () => {
  const page = await enterRoom(1002)
  const opener = page.getByRole('button', { name: 'Say hi' })
  await opener.tap()
  const field = page.getByPlaceholder('Write a message')
  await field.fill('Hi')
  await field.press('Enter')
  await expect.poll(() => field.inputValue()).toBe('')
  await page.keyboard.press('Escape')
  await expect.poll(() => opener.evaluate((button) => button === document.activeElement)).toBe(true)
  expect(await opener.evaluate((button) => getComputedStyle(button).outlineStyle)).toBe('none')
})

test('a screen reader can name all that one can use at home, in a room and in its sheets', async () => {
  const page = await open('/main', { uid: 1001 })
  await page.getByText("Ana's room", { exact: true }).waitFor()
  expect(await unnamed(page)).toEqual([])
  const room = await enterRoom(1002)
  expect(await unnamed(room)).toEqual([])
  await room.getByRole('button', { name: 'Faces' }).tap()
  await room.getByRole('button', { name: '😂' }).waitFor()
  expect(await unnamed(room)).toEqual([])
})
