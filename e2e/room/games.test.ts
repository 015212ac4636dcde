import { expect, test, vi } from 'vitest'
import { enterAll, enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [ana, ben, chloe] = [1001, 1002, 1003]
const roomId = '500'

test('all users see the same score of a PK, also after a lost connection', async () => {
  await sit(1004, 1)
  const pages = await enterAll(ana, ben, chloe)
  const [owner] = pages
  await owner.getByRole('button', { name: 'More' }).tap()
  await owner.getByRole('button', { name: 'PK', exact: true }).tap()
  const sheet = owner.getByRole('dialog')
  for (const name of ['Dina', 'Ana']) await sheet.getByRole('button', { name, exact: true }).tap()
  peer.script('/api/room/pk/begin', { lose: 'reply' })
  await sheet.getByRole('button', { name: 'Start PK' }).tap()
  for (const page of pages) await page.getByRole('region', { name: 'PK' }).waitFor()

  peer.cutLinks(chloe)
  const gift = { roomId, targetUids: [1004], giftId: 101, giftCount: 7, comboCount: 1, comboId: '' }
  await peer.as(ben, 'POST /api/gift/send', { ...gift, giftSource: 1, sendType: 1 })
  for (const page of pages) await page.getByRole('region', { name: 'PK' }).getByText('7', { exact: true }).waitFor()

  await peer.as(ana, 'POST /api/room/pk/over', { roomId })
  await owner.getByRole('button', { name: 'View' }).tap()
  await owner.getByRole('dialog').getByText('Dina').waitFor()
})

test('a lucky bag is created only once, even if the response gets lost', async () => {
  const page = await enterRoom(ana)
  await page.getByRole('button', { name: 'More' }).tap()
  await page.getByRole('button', { name: 'Lucky Box' }).tap()
  peer.script('/api/redPacket/push', { lose: 'reply' })
  await page.getByRole('button', { name: 'Send', exact: true }).tap()
  await page.getByRole('button', { name: 'Submit' }).tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Lucky Box: 1' }).waitFor()
  expect(peer.requests('/api/redPacket/push')).toHaveLength(1)
})

test('a lucky bag opens only once, and shows the coins that the server has booked', async () => {
  const page = await enterRoom(ben)
  const bag = { roomId, type: 0, gold: 100, numberOfRecipients: 1, countdown: 1 }
  await peer.as(ana, 'POST /api/redPacket/push', bag)
  const open = page.getByRole('button', { name: 'Open', exact: true })
  await open.waitFor()
  const placeholder = page.getByRole('dialog').locator('[src*="ic_lucky_bag.webp"]')
  await placeholder.waitFor({ state: 'hidden' })
  const isThere = () =>
    [...document.querySelectorAll('[role=dialog] [src*="ic_lucky_bag.webp"]')].some((image) => image.checkVisibility())
  const flash = vi.fn()
  void page.waitForFunction(isThere).then(flash, () => {})
  await open.dblclick()
  await page.getByText('x100').waitFor()
  expect(peer.requests('/api/redPacket/grab')).toHaveLength(1)
  expect(flash).not.toHaveBeenCalled() // the chest stays until the film in which it opens has loaded
})

test('if the response to a lucky bag is slow, the user can close it and sees the result later', async () => {
  const page = await enterRoom(ben)
  peer.script('/api/redPacket/grab', { delay: 8000 })
  await peer.as(ana, 'POST /api/redPacket/push', { roomId, type: 0, gold: 100, numberOfRecipients: 1, countdown: 1 })
  await page.getByRole('button', { name: 'Open', exact: true }).tap()
  await page.getByRole('button', { name: 'Continue without waiting' }).tap()
  await page.getByRole('dialog', { name: 'Lucky Box' }).getByRole('button', { name: 'Close' }).tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.getByText('You got 100 Coins').waitFor()
})

test('the lucky wheel removes the same player on all phones, and a place is paid only once', async () => {
  const pages = await enterAll(ana, ben, chloe)
  await peer.as(ana, 'POST /api/wheel/createLuckyWheel', { roomId, entryFee: 100, canParticipateNumber: 3 })
  const hub = (i: number, name: string) => pages[i]!.getByRole('dialog').getByRole('button', { name, exact: true })
  peer.script('/api/wheel/joinLuckyWheel', { lose: 'reply' })
  // Quick taps on a button that has just appeared would be ignored.
  for (const i of [1, 2]) await hub(i, 'Join').dblclick({ delay: 500 })
  await pages[0].getByText('3/3').waitFor()
  expect(peer.requests('/api/wheel/joinLuckyWheel')).toHaveLength(2)
  await hub(0, 'Start').tap()
  await pages[1].getByText('Award').waitFor()
  const out = await Promise.all(
    pages.map(async (page) => {
      const result = page.getByRole('dialog', { name: /^(Ana|Ben|Chloe)$/ })
      await result.waitFor()
      return result.getAttribute('aria-label')
    }),
  )
  expect(new Set(out).size).toBe(1)
})

test('a link opens its game at each tap, and coins that fall over the room don’t take taps from the game', async () => {
  const page = await enterRoom(ben)
  const gameUrl = `${peer.origin}/h5/game/`
  const link = `vomo:///main/voice-room?roomId=${roomId}&gameUrl=${encodeURIComponent(gameUrl)}`
  await peer.as(ana, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  const data = `<p><a href="${link}">Play now</a></p>`
  await peer.as(ana, 'POST /api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data })
  const game = page.locator('iframe')
  await page.getByText('Play now').tap()
  await game.waitFor()
  await page.goBack()
  await game.waitFor({ state: 'detached' })
  await page.getByText('Play now').tap()
  await game.waitFor()

  await page.emulateMedia({ reducedMotion: 'no-preference' })
  const bigWin = { gameBigWinId: '1', status: 1, showScreen: true, bigWinTotalCoins: 500, gameUrl }
  peer.push('global_lobby', 'RoomLobbyBigWinStatusEvent', bigWin)
  const coin = page.locator('[src*=gold_coin]').first()
  await expect.poll(async () => (await coin.boundingBox())?.y ?? 0).toBeGreaterThan(200) // over the game
  const { x, y, width, height } = (await coin.boundingBox())!
  const met = await page.evaluate(
    ([x, y]) => document.elementFromPoint(x!, y!)?.tagName,
    [x + width / 2, y + height / 2],
  )
  expect(met).toBe('IFRAME')
})
