import { readdirSync } from 'node:fs'
import { expect, test } from 'vitest'
import { faintTexts } from '../kit/contrast'
import { drag } from '../kit/drag'
import { unnamedControls } from '../kit/unnamed_controls'
import { open } from './open'

const sections = readdirSync(new URL('sections', import.meta.url)).map((file) => file.replace('.tsx', ''))

test.each(sections)('the section %s has no errors, unnamed controls or faint texts', async (section) => {
  for (const language of ['en', 'ar']) {
    const { page, errors } = await open(section, language)
    await page.waitForLoadState('networkidle')
    expect([errors, await unnamedControls(page), await faintTexts(page)]).toEqual([[], [], []])
    await page.close()
  }
})

test('a long title leaves room for the buttons beside it', async () => {
  const { example } = await open('controls')
  const buttons = example('VomoSimpleAppBar').locator('header').last().getByRole('button')
  const widths = await buttons.evaluateAll((buttons) => buttons.map(({ clientWidth }) => clientWidth >= 36))
  expect(widths).toEqual([true, true])
})

test('a button that spends something ignores a tap just after it has moved, and the first one while it is half hidden', async () => {
  const { page, example } = await open('controls')
  const button = example('ignoreStrayTaps: a tap counts only if the button was there before').getByRole('button')
  const tapSlowly = async () => {
    const { x, y } = (await button.boundingBox())!
    await page.mouse.click(x + 20, y + 5, { delay: 500 })
  }
  /**
   * Moves the button by scrolling, and clicks it at once. `detail` is 0 for clicks by the keyboard or a screen reader.
   */
  const moveAndClick = (way: number, detail: number) =>
    button.evaluate(
      (button, [way, detail]) => {
        button.parentElement!.scrollTop += way!
        button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: detail! }))
      },
      [way, detail],
    )
  await button.evaluate((button) => button.parentElement!.scrollIntoView({ block: 'center' }))
  await tapSlowly()
  await tapSlowly()
  await button.getByText('Paid: 1').waitFor()
  await moveAndClick(30, 1)
  await moveAndClick(-30, 0)
  await button.getByText('Paid: 2').waitFor()
  await moveAndClick(30, 1)
  await tapSlowly()
  await button.getByText('Paid: 3').waitFor()
})

test('a sheet follows the finger, and closes when it is pulled down far or fast enough', async () => {
  const { page } = await open('sheets')
  const sheet = page.getByRole('dialog')
  const head = sheet.getByText('Pull to fetch more')
  const top = async () => (await head.boundingBox())!.y
  const stopped = 150

  for (const [distance, moved, closes] of [
    [10, 0, false],
    [200, 180, false],
    [350, 330, true],
  ] as const) {
    if (!(await sheet.count())) await page.getByRole('button', { name: 'sliding' }).tap()
    await head.click({ trial: true })
    const start = await top()
    const letGo = await drag(page, [180, 270], [0, distance])
    expect(Math.abs((await top()) - start - moved)).toBeLessThan(25)
    await page.waitForTimeout(stopped)
    await letGo()
    if (closes) await sheet.waitFor({ state: 'detached' })
  }
  await page.getByRole('button', { name: 'sliding' }).tap()
  await head.click({ trial: true })
  const start = await top()
  const stopScrolling = await drag(page, [180, 400], [0, 300])
  await stopScrolling()
  expect(await top()).toBe(start)
  const letGo = await drag(page, [180, 270], [0, 200])
  await letGo()
  await sheet.waitFor({ state: 'detached' })
})

test('a text field stays above the keyboard', async () => {
  const { page } = await open('sheets')
  await page.getByRole('button', { name: 'titled' }).tap()
  const field = page.getByRole('dialog').getByRole('textbox')
  await field.tap()
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 500 })
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  expect((await field.boundingBox())!.y).toBeLessThan(500)
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

test('a date can be chosen by touch and by keyboard', async () => {
  const { page, example } = await open('pickers')
  const dates = example('Dates')
  const wheel = (name: string) => page.getByRole('spinbutton', { name })
  await dates.getByRole('button', { name: 'birthday' }).tap()
  await wheel('Month').getByText('March').tap()
  await expect.poll(() => wheel('Month').getAttribute('aria-valuetext')).toBe('March')
  expect(await wheel('Day').getAttribute('aria-valuetext')).toBe('31')
  await wheel('Month').press('ArrowDown')
  await wheel('Year').press('ArrowUp')
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await dates.getByText('30/04/1999').waitFor()
})

/** Draws a picture whose left half is red and whose right half is blue. Returns it as a PNG in Base64. */
const flag = () => {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 400, height: 200 })
  const context = canvas.getContext('2d')!
  for (const [x, color] of [
    [0, 'red'],
    [200, 'blue'],
  ] as const) {
    context.fillStyle = color
    context.fillRect(x, 0, 200, 200)
  }
  return canvas.toDataURL('image/png').split(',')[1]!
}
/** Returns the width and height of a picture, and the colours of its corners. */
const corners = async (picture: Element) => {
  const bitmap = await createImageBitmap(picture as HTMLImageElement)
  const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!
  context.drawImage(bitmap, 0, 0)
  const [right, bottom] = [bitmap.width - 2, bitmap.height - 2]
  const colors = [
    [1, 1],
    [right, 1],
    [right, bottom],
    [1, bottom],
  ].map(([x, y]) => (context.getImageData(x!, y!, 1, 1).data[0]! > 99 ? 'red' : 'blue'))
  return [bitmap.width, bitmap.height, ...colors]
}

test('the button for the album doesn’t open the camera', async () => {
  const { page, example } = await open('pickers')
  for (const [way, capture] of [
    ['Camera', 'environment'],
    ['Album', null],
  ] as const) {
    await example('Pictures').getByRole('button').tap()
    const choosing = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: way }).tap()
    expect(await (await choosing).element().getAttribute('capture')).toBe(capture)
  }
})

test('a picture is cropped to a square and rotated, and keeps its file type', async () => {
  const { page, example } = await open('pickers')
  await example('Pictures').getByRole('button').tap()
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Album' }).tap()
  const buffer = Buffer.from(await page.evaluate(flag), 'base64')
  await (await choosing).setFiles({ name: 'flag.png', mimeType: 'image/png', buffer })
  const confirm = page.getByRole('button', { name: 'Confirm' })
  await confirm.click({ trial: true })
  await page.getByRole('button', { name: 'Rotate' }).tap()
  await confirm.tap()
  const result = example('Pictures').getByAltText('flag.png')
  await example('Pictures').getByText('image/png').waitFor()
  expect(await result.evaluate(corners)).toEqual([200, 200, 'red', 'red', 'blue', 'blue'])
})

test('an emoji is sent to the room, unless it is for nobles only', async () => {
  const { page } = await open('emoji_picker')
  const sent: string[] = []
  await page.route('**/api/room/msg/push', (route) => {
    const { event, data } = route.request().postDataJSON()
    sent.push(`${event} ${JSON.parse(data).enName}`)
    return route.fulfill({ json: { code: 200, timestamp: '' } })
  })
  await page.getByRole('button', { name: 'Face 5', exact: true }).tap()
  await page.getByRole('dialog').getByText(/Duke/).waitFor()
  await page.getByRole('button', { name: 'Close' }).tap()
  await page.getByRole('tab').nth(1).tap()
  await page.getByRole('button', { name: 'Face 12' }).tap()
  await expect.poll(() => sent).toEqual(['RoomScreenExpressionEvent Face 12'])
})
