import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enterRoom as enter } from '../kit/enter_room'
import { peer } from '../kit/open'
import { textIn } from '../kit/texts'
import { waitForToast } from '../kit/wait_for_toast'

const [ana, ben] = [1001, 1002]
const roomId = '500'

const writeTo = (page: Page, tr = (text: string) => text) =>
  page.getByRole('textbox', { name: tr('Write a message'), exact: true })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const line = (page: Page, text: string) => page.getByRole('log').getByText(text, { exact: true })
const lines = (page: Page) => page.getByRole('log').locator('p').allInnerTexts()

const say = (uid: number, data: string, event = 'RoomScreenMessageEvent') =>
  peer.as(uid, 'POST /api/room/msg/push', { roomId, event, data })

test.each(['en', 'ar'] as const)('users can write a line every two seconds (%s)', async (language) => {
  const tr = textIn(language)
  const [host, guest] = [await enter(ana, language), await enter(ben, language)]
  for (const [page, text] of [
    [host, 'أهلاً Ben!'],
    [guest, 'Good evening 😄'],
  ] as const) {
    await button(page, tr('Say hi')).tap()
    await writeTo(page, tr).fill(text)
    await page.keyboard.press('Enter')
    for (const other of [host, guest]) await line(other, text).last().waitFor()
    expect(await writeTo(page, tr).inputValue()).toBe('')
  }
  await writeTo(guest, tr).fill('And again')
  await button(guest, tr('Send')).tap()
  await waitForToast(guest, tr('Speak too fast, please wait a moment'))
  expect(await writeTo(guest, tr).inputValue()).toBe('And again')
  expect(peer.requests('/api/room/msg/push').filter(({ body }) => body.includes('again'))).toEqual([])
})

test.each([
  ['is slow to come back', () => peer.script('connect', { lose: 'request' }, 3)],
  ["doesn't come back", () => peer.setLinks('refused')],
])('a user sees their own line, even if the connection has just broken and %s', async (_, disturb) => {
  const guest = await enter(ben)
  await button(guest, 'Say hi').tap()
  await writeTo(guest).fill('Still there?')
  const devtools = await guest.context().newCDPSession(guest)
  await devtools.send('Network.enable')
  const isBroken = new Promise((resolve) => devtools.once('Network.webSocketClosed', resolve))
  disturb()
  peer.cutLinks(ben)
  await isBroken
  await guest.keyboard.press('Enter')
  await line(guest, 'Still there?').last().waitFor()
})

test('a text isn’t put back into the field if only the response got lost', async () => {
  const page = await enter(ben)
  await button(page, 'Say hi').tap()
  peer.script('/api/room/msg/push', { lose: 'reply' })
  const isLost = page.waitForEvent('requestfailed')
  await writeTo(page).fill('Once only')
  await page.keyboard.press('Enter')
  await isLost
  await line(page, 'Once only').last().waitFor()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(await writeTo(page).inputValue()).toBe('')
})

test('a refused text is put back into the field, even if the sheet was closed meanwhile', async () => {
  const page = await enter(ben)
  await expect.poll(() => peer.requests('/api/room/msg/push').length).toBe(1) // the notice that Ben has joined
  await button(page, 'Say hi').tap()
  peer.script('/api/room/msg/push', { code: 1000, message: 'Not now', delay: 500 })
  await writeTo(page).fill('My long story')
  await page.keyboard.press('Enter')
  await page.keyboard.press('Escape')
  await page.getByText('Not now').waitFor()
  await button(page, 'Say hi').tap()
  await expect.poll(() => writeTo(page).inputValue()).toBe('My long story')
  await writeTo(page).fill('Something else')
  await page.keyboard.press('Escape')
  await writeTo(page).waitFor({ state: 'detached' })
  await button(page, 'Say hi').tap()
  expect(await writeTo(page).inputValue()).toBe('')
})

test.each(['en', 'ar'] as const)('the owner can welcome a new guest by name (%s)', async (language) => {
  const tr = textIn(language)
  const [host, guest] = [await enter(ana, language), await enter(ben, language)]
  await button(host, tr('Welcome')).tap()
  await guest.getByRole('log').getByText('@Ben', { exact: true }).waitFor()
})

test('everybody sees an emoji', async () => {
  const [host, guest] = [await enter(ana), await enter(ben)]
  await button(host, 'Faces').tap()
  await button(host, '😂').tap()
  for (const page of [host, guest]) await page.getByRole('log').getByRole('img', { name: '😂' }).last().waitFor()
})

test('lines arrive once and in order, and don’t move while the user reads older ones', async () => {
  const page = await enter(ana)
  await peer.as(ben, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  for (let i = 0; i < 60; i++) await say(ben, `Line ${i}`)
  await line(page, 'Line 59').waitFor()
  await page.getByRole('log').evaluate(({ parentElement }) => parentElement!.scrollTo(0, -500))
  const read = line(page, 'Line 30')
  await read.scrollIntoViewIfNeeded()
  const { y } = (await read.boundingBox())!
  for (let i = 60; i < 200; i++) await say(ben, `Line ${i}`)
  await line(page, 'Line 199').waitFor({ state: 'attached' })
  expect(Math.abs((await read.boundingBox())!.y - y)).toBeLessThan(1)
  const shown = (await lines(page)).filter((text) => text.startsWith('Line'))
  expect(shown).toEqual(Array.from({ length: 200 }, (_, i) => `Line ${i}`))

  await page.getByRole('log').evaluate(({ parentElement }) => parentElement!.scrollTo(0, 0))
  await say(ben, 'Welcome back')
  await line(page, 'Welcome back').waitFor()
  await expect.poll(async () => (await lines(page)).length).toBeLessThan(30)
})

test('the last lines before a lost connection arrive, and the worker of the old connection is closed', async () => {
  const page = await enter(ana)
  const links = () => page.workers().filter((worker) => worker.url().startsWith('blob:'))
  const [first] = links()
  await peer.as(ben, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  for (let i = 0; i < 20; i++) await say(ben, `Line ${i}`)
  peer.cutLinks(ana, 3001)
  await line(page, 'Line 19').waitFor()
  await expect.poll(() => links().length === 1 && links()[0] !== first).toBe(true)
})

test('nothing in a line can run code or load files, and broken lines don’t remove the others', async () => {
  const page = await enter(ana)
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  page.on('dialog', (dialog) => asked.push(dialog.message()))
  const spy = 'https://spy.test/a.png'
  const face = { id: 1, type: 1, staticPic: spy, dynamicPic: spy, sort: 0 }
  await say(ben, JSON.stringify(face), 'RoomScreenExpressionEvent')
  const { userBaseInfo: from } = await peer.as<{ userBaseInfo: object }>(ben, 'GET /api/user/mine')
  peer.push(`room:${roomId}`, 'RoomScreenImageEvent', { from, msg: spy, event: 'RoomScreenImageEvent' })
  await say(ben, 'Before')
  const attack = '<img src="https://spy.test/a.png" onerror="alert(1)"><svg onload="alert(1)"></svg>'
  const endless = 'سلام '.repeat(40_000)
  for (const text of [attack, `<p>${attack}</p>`, endless, '<p><a href="javascript:alert(1)">Look</a></p>'])
    await say(ben, text)
  await say(ben, `</user_nike>{"userNike":"${attack.replaceAll('"', "'")}","userUid":"1"}</user_nike> hi`)
  for (let i = 0; i < 30; i++) {
    for (const event of ['inRoomWelcomeContentEvent', 'RoomScreenSystemNoticeEvent', 'constructor'])
      peer.push(`room:${roomId}`, event, { event, msg: '<p>{</p>', eventId: 2, data: 'broken' })
  }
  await say(ben, 'After')
  await line(page, 'After').waitFor()
  await line(page, 'Look').tap()
  await page.getByRole('log').evaluate(({ parentElement }) => parentElement!.scrollTo(0, -500))
  await line(page, 'Before').waitFor({ state: 'attached' })
  expect(await page.getByRole('log').locator('svg, [onerror], [href]').count()).toBe(0)
  expect(asked.filter((url) => !url.replace('blob:', '').startsWith(peer.origin))).toEqual([])
})

test('a text with many lines is shortened in the chat, and can be read in a dialog', async () => {
  const page = await enter(ana)
  await say(ben, 'Before')
  await say(ben, `${'A\n'.repeat(4000)}The end`)
  await button(page, 'See more').waitFor()
  expect(await page.getByRole('log').evaluate((log) => log.clientHeight < 2 * innerHeight)).toBe(true)
  await line(page, 'Before').waitFor({ state: 'attached' })
  await button(page, 'See more').tap()
  await page.getByRole('dialog').getByText('The end').waitFor()
})

test('the owner clears the chat for everybody', async () => {
  const [host, guest] = [await enter(ana), await enter(ben)]
  await say(ben, 'Good evening')
  await line(guest, 'Good evening').waitFor()
  expect(await button(guest, 'Clear chat').count()).toBe(0)
  await button(host, 'Clear chat').tap()
  await button(host, 'Confirm').tap()
  await guest.getByRole('log').getByText('has cleared the room chat history').waitFor()
  expect(await line(guest, 'Good evening').count()).toBe(0)
})
