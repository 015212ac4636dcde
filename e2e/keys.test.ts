import { expect, test } from 'vitest'
import { enterRoom } from './kit/enter_room'
import { open } from './kit/open'
import { unnamedControls } from './kit/unnamed_controls'

test('the tab key stays inside a dialog, and the focus returns when a page or dialog closes', async () => {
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

test('a button that was tapped shows no focus ring after its sheet closes, even if the user typed there', async () => {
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

test('every control on the home page, in a room and in its sheets has a name for screen readers', async () => {
  const page = await open('/main', { uid: 1001 })
  await page.getByText("Ana's room", { exact: true }).waitFor()
  expect(await unnamedControls(page)).toEqual([])
  const room = await enterRoom(1002)
  expect(await unnamedControls(room)).toEqual([])
  await room.getByRole('button', { name: 'Faces' }).tap()
  await room.getByRole('button', { name: '😂' }).waitFor()
  expect(await unnamedControls(room)).toEqual([])
})
