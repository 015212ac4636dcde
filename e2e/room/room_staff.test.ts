import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enterAll, enterRoom } from '../kit/enter_room'
import { peer } from '../kit/open'

const [owner, guest, manager, stranger] = [1001, 1002, 1003, 1005]
const roomId = '500'

const buttonOf = (page: Page) => (name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()
const seatOf = (page: Page) => (name: string) =>
  page.locator('[data-seat]').and(page.getByRole('button', { name, exact: true }))
/**
 * Opens the panel of the room, and waits until it stands still. While it moves, a tap would scroll its pages sideways.
 */
async function openDetail(page: Page) {
  await page.locator('[data-mark=roomInfo]').tap()
  await page.getByRole('button', { name: 'Mic Layout' }).tap({ trial: true })
}

test('what the staff does to a user shows to everybody, on open cards and in lists', async () => {
  await peer.as(owner, 'POST /api/room/manager/add', { roomId, targetUid: manager })
  const [ana, ben, chloe] = await enterAll(owner, guest, manager)
  const [anas, bens, chloes] = [buttonOf(ana), buttonOf(ben), buttonOf(chloe)]
  await peer.as(guest, 'POST /api/room/mic/up', { roomId, position: 3 })
  await seatOf(ana)('Ben').tap()
  await anas('Mute Mic').tap()
  await seatOf(ben)('Ben, Muted').waitFor()

  await seatOf(chloe)('Ben, Muted').tap()
  await seatOf(ana)('Ben, Muted').tap()
  await anas('Silence').tap()
  await anas('10 minutes').tap()
  await bens('Silence').waitFor()
  await anas('Unsilence').waitFor()
  await chloes('Unsilence').waitFor()

  await anas('Set as Admin').tap()
  await anas('Confirm').tap()
  await ben.getByText('has set you as the room admin').waitFor()
  await bens('OK').tap()
  await expect.poll(() => chloes('Kick out').isDisabled()).toBe(true)
  await chloe.keyboard.press('Escape')
  await openDetail(chloe)
  await chloes('Block List').tap()

  await seatOf(ana)('Ben, Muted').tap()
  await anas('Kick out').tap()
  await ana.getByRole('checkbox').tap()
  await anas('Confirm').dblclick()
  await ben.getByText('Ana has removed you from this room').waitFor()
  await chloe.getByText('Kicked out by Ana').waitFor()
  expect(peer.requests('/api/room/kick/out')).toHaveLength(1)
  await chloes('Remove').tap()
  await chloe.getByText("There's nothing here.").waitFor()
}, 120_000) // three windows on a slow machine

test('an edited title is kept when others change the room, and a lock shows only once it is set', async () => {
  const page = await enterRoom(owner)
  const button = buttonOf(page)
  const field = (name: string) => page.getByRole('textbox', { name, exact: true })
  await openDetail(page)
  await button('Room Management').tap()
  await field('Room Title').fill('Jazz 🎷 at night')
  await peer.as(owner, 'POST /api/room/update/info', { roomId, roomDesc: 'Come in', title: 'Blues' })
  await expect.poll(() => field('Room Description').inputValue()).toBe('Come in')
  expect(await field('Room Title').inputValue()).toBe('Jazz 🎷 at night')
  peer.script('/api/room/update/info', { code: 1000, message: 'Not now' })
  await button('Confirm').tap()
  await page.getByText('Not now').waitFor()
  await button('Confirm').tap()
  await page.getByRole('heading', { name: 'Jazz 🎷 at night' }).waitFor()

  await openDetail(page)
  const lock = page.locator('[role=switch][aria-label="Room Lock"]')
  const isLocked = async () => (await lock.getAttribute('aria-checked')) === 'true'
  peer.script('/api/room/update/info', { code: 1000, message: 'Not yet' })
  await lock.tap()
  for (const outcome of ['Not yet', '(password: 1234)']) {
    expect(await isLocked()).toBe(false)
    await page.keyboard.type('1234')
    await page.keyboard.press('Enter')
    await page.getByText(outcome).waitFor()
  }
  expect(await isLocked()).toBe(true)
  const entering = peer.as(guest, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  await expect(entering).rejects.toThrow()
})

test('a tap on a user opens their card anywhere in the room, and the card shows changes at once', async () => {
  const page = await enterRoom(stranger)
  const card = page.getByRole('dialog').filter({ hasText: 'ID: 71001' })
  const on = (name: string) => card.getByRole('button', { name, exact: true })
  await peer.as(owner, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  await peer.as(owner, 'POST /api/room/mic/up', { roomId, position: 2 })
  const mention = '</user_nike>{"userNike":"Ana","userUid":"1001"}</user_nike>'
  const message = { event: 'RoomScreenMessageEvent', roomId, data: `${mention} sings` }
  await peer.as(owner, 'POST /api/room/msg/push', message)
  const chat = page.getByRole('log')
  const audience = page.getByRole('dialog').filter({ hasText: 'Users (2)' })
  const anaIn = (place: Locator) => place.getByRole('button', { name: 'Ana', exact: true }).first()
  const expectCard = async (ana: Locator) => {
    await ana.tap()
    await card.waitFor()
    await page.keyboard.press('Escape')
    await card.waitFor({ state: 'detached' })
  }
  for (const ana of [seatOf(page)('Ana'), anaIn(chat), chat.getByText('@Ana')]) await expectCard(ana)
  await page.getByRole('button', { name: 'Users: 2' }).tap()
  await expectCard(anaIn(audience))
  await page.keyboard.press('Escape')

  peer.script('/api/room/user/get', { code: 1000, message: 'Later' })
  await seatOf(page)('Ana').tap()
  await card.getByRole('button', { name: /^Load failed/ }).tap()
  peer.script('/api/user/follow/following', { delay: 500 })
  await on('Follow').dblclick()
  await on('Following').waitFor()
  expect(peer.requests('/api/user/follow/following')).toHaveLength(1)
  await on('@Ana').tap()
  await page.getByRole('textbox', { name: 'Write a message' }).waitFor()
  await page.keyboard.press('Escape')
  await on('Send Gifts').tap()
  await card.waitFor({ state: 'detached' })
  await page.getByRole('dialog').waitFor()
})
