import { expect, test } from 'vitest'
import { drag } from '../kit/drag'
import { open } from './open'

test('a list loads more pages while the user scrolls, and reloads when it is pulled down', async () => {
  const { page, example } = await open('lists')
  const list = example('VomoListView')
  await list.getByText('1', { exact: true }).waitFor()
  const scroll = (top: number) =>
    list
      .getByRole('list')
      .first()
      .evaluate((block, top) => block.parentElement!.parentElement!.scrollTo(0, top), top)
  for (const last of ['40', '60', '67']) {
    await scroll(1e5)
    await list.getByText(last, { exact: true }).waitFor()
  }
  await list.getByText('The end').waitFor()
  await scroll(0)
  const letGo = await drag(page, [180, 100], [0, 150])
  await letGo()
  await list.getByText('The end').waitFor({ state: 'detached' })
  expect(await list.getByText('20', { exact: true }).count()).toBe(1)
})

test.each([
  ['VomoRefresh', 'lists', 'Pull me', [0, 120]],
  ['Carousel', 'pagers', '2', [250, 0]],
] as const)('a second finger moves nothing (%s)', async (title, section, text, [dx, dy]) => {
  const { page, example } = await open(section)
  const content = example(title).getByText(text)
  await content.scrollIntoViewIfNeeded()
  const before = (await content.boundingBox())!
  const input = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', ...touchPoints: { x: number; y: number; id: number }[]) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints })
  const joining = { x: before.x + 30, y: before.y + 15, id: 1 }
  const first = { x: joining.x + dx, y: joining.y + dy, id: 0 }
  await touch('touchStart', first)
  await touch('touchStart', first, joining)
  for (let i = 1; i <= 4; i++) await touch('touchMove', { ...first, x: first.x + i, y: first.y + i }, joining)
  expect(await content.boundingBox()).toEqual(before)
})

test('the refresh animation is removed after a pull that ends where it began', async () => {
  const { page, example } = await open('lists')
  const content = example('VomoRefresh').getByText('Pull me')
  await content.scrollIntoViewIfNeeded()
  const { x, y } = (await content.boundingBox())!
  const animation = example('VomoRefresh').locator('[aria-hidden]')
  await page.mouse.move(x, y)
  await page.mouse.down()
  await page.mouse.move(x, y + 60, { steps: 3 })
  await animation.waitFor()
  await page.mouse.move(x, y, { steps: 3 })
  await page.mouse.up()
  await animation.waitFor({ state: 'detached' })
})

test('a chat starts at its end, and loads older items while the user scrolls up', async () => {
  const { example } = await open('lists')
  const chat = example('PagedItems from the end, as in a chat')
  await chat.scrollIntoViewIfNeeded()
  const first = chat.getByText('1', { exact: true })
  await first.waitFor()
  const { y, height } = (await first.boundingBox())!
  const box = (await chat.locator('> div').boundingBox())!
  expect(Math.round(y + height)).toBe(Math.round(box.y + box.height))
  for (const last of ['40', '60', '67']) {
    await chat.locator('> div').evaluate((box) => box.scrollTo(0, -1e5))
    await chat.getByText(last, { exact: true }).waitFor()
  }
})

test.each([
  ['en', -1],
  ['ar', 1],
])('swipes follow the reading direction (%s)', async (language, forward) => {
  const { page, example } = await open('pagers', language)
  const swipe = async (title: string, way: number) => {
    const { x, y, width, height } = (await example(title).locator('.snap-x, .touch-pan-y').boundingBox())!
    const letGo = await drag(page, [x + width * (0.5 - 0.4 * way), y + height / 2], [way * 0.8 * width, 0])
    await letGo()
  }
  const current = (title: string) => example(title).locator('div:not([inert]) > button:not([role=tab])')

  const tabs = example('TabPager')
  expect(await tabs.locator('[role=tabpanel] > button').allTextContents()).toEqual(['2'])
  await swipe('TabPager', forward)
  await tabs.getByRole('tab', { name: 'Tab 3', selected: true }).waitFor()
  await tabs.getByRole('tab', { name: 'Tab 1' }).tap()
  await expect.poll(() => current('TabPager').textContent()).toBe('1')
  expect(await tabs.locator('[role=tabpanel] > button').allTextContents()).toEqual(['1', '2', '3'])

  for (const [way, number] of [
    [forward, '3'],
    [forward, '1'],
    [-forward, '3'],
  ] as const) {
    await swipe('Carousel', way)
    await expect.poll(() => current('Carousel').textContent()).toBe(number)
  }
  await current('Carousel').press(forward === 1 ? 'ArrowLeft' : 'ArrowRight')
  await expect.poll(() => current('Carousel').textContent()).toBe('1')
})

test('after slides are removed, the visible slide can be tapped', async () => {
  const { example } = await open('pagers')
  const carousel = example('Carousel that loses slides')
  const shown = carousel.getByRole('group')
  await shown.getByRole('button', { name: '3' }).waitFor()
  await carousel.getByRole('button', { name: 'only one' }).tap()
  await shown.getByRole('button', { name: '1' }).tap()
})

test('the visible slide stays in place when another slide is added before it', async () => {
  const { example } = await open('pagers')
  const carousel = example('Carousel that gets another slide')
  await carousel.getByRole('button', { name: 'one before' }).tap()
  await carousel.getByRole('group', { name: '2 / 3' }).getByRole('button', { name: '1' }).tap()
})

test('the room button moves to the nearer side, stays clear of the bars, and handles one tap at a time', async () => {
  const { page, example } = await open('room_button')
  const layer = (await example('VomoRoomButtonLayer').locator('> div').boundingBox())!
  const button = page.getByRole('button', { name: "Ana's room" })
  const place = async () => {
    const { x, y, height } = (await button.boundingBox())!
    return [Math.round(x - layer.x), Math.round(layer.y + layer.height - y - height)]
  }
  const [right, left] = [layer.width - 88, 8]
  expect(await place()).toEqual([right, 150])
  for (const [way, end] of [
    [
      [-100, -2000],
      [right, 700 - 168 - 56],
    ],
    [
      [-200, 2000],
      [left, 190],
    ],
  ] as const) {
    const { x, y } = (await button.boundingBox())!
    const letGo = await drag(page, [x + 40, y + 40], [...way])
    await letGo()
    await expect.poll(place).toEqual(end)
  }

  for (const times of [1, 2]) {
    await button.dblclick()
    await expect.poll(() => page.title()).toBe(`Returned ${times} times`)
    await button.and(page.locator(':enabled')).waitFor()
  }
  await page.getByRole('button', { name: 'Leave the room' }).click()
  await button.waitFor({ state: 'detached' })
})

test('music that the user has chosen can still be played after a restart', async () => {
  const { page } = await open('icons')
  const music = (code: string) => page.evaluate(`scanMusic().then(({ VomoScanMusic }) => ${code})`)
  const seconds = 2
  const wav = Buffer.alloc(44 + seconds * 8000)
  wav.write('RIFF', 0)
  wav.writeUInt32LE(wav.length - 8, 4)
  wav.write('WAVEfmt ', 8)
  for (const [at, value] of [
    [16, 16],
    [24, 8000],
    [28, 8000],
    [40, seconds * 8000],
  ] as const)
    wav.writeUInt32LE(value, at)
  for (const [at, value] of [
    [20, 1],
    [22, 1],
    [32, 1],
    [34, 8],
  ] as const)
    wav.writeUInt16LE(value, at)
  wav.write('data', 36)

  const chooser = page.waitForEvent('filechooser')
  const scanned = music('VomoScanMusic.scanMusic()')
  await (await chooser).setFiles({ name: 'song.wav', mimeType: 'audio/wav', buffer: wav })
  const [song] = (await scanned) as [{ id: number }]
  expect(song).toMatchObject({ name: 'song.wav', path: 'Music/song.wav', duration: 2000, size: wav.length })
  await music(`VomoScanMusic.keep('${song.id}')`)
  await page.reload()
  const found = `VomoScanMusic.urlOf('${song.id}').then(fetch).then((file) => file.arrayBuffer())`
  expect(await music(`${found}.then(({ byteLength }) => byteLength)`)).toBe(wav.length)
})

test('a picture that failed to load is loaded again when the network returns', async () => {
  const { page, example } = await open('pictures')
  const shown = () => example('VomoNetworkImage').locator('img').first().getAttribute('src')
  const picture = await shown()
  await page.route(`**/${picture}`, (route) => route.abort())
  await page.reload()
  await expect.poll(shown).toBe('assets/images/none_image.webp')
  await page.unroute(`**/${picture}`)
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  await expect.poll(shown).toBe(picture)
})
