import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { ANAS_ROOM, chooseRoom, enterRoom, sit } from '../kit/enter_room'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

const ANA = 1001
const BEN = 1002
/** Ben's room. Its password is 1234. */
const BENS_ROOM = 'ليالي القاهرة'

const title = (page: Page, room = ANAS_ROOM) => page.getByRole('heading', { name: room, exact: true })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const isIn = (uid: number) => peer.as<boolean>(uid, 'GET /api/room/exist_in_room', { roomId: '500' })

test.each(['en', 'ar'] as const)('a room stays open without its page (%s)', async (language) => {
  const tr = textIn(language)
  const page = await enterRoom(BEN, language)
  await button(page, tr('Leave the room')).tap()
  await button(page, tr('Keep')).tap()
  await button(page, ANAS_ROOM).tap()
  await title(page).waitFor()
  await button(page, ANAS_ROOM).waitFor({ state: 'detached' })
  expect(peer.requests('/api/room/inRoom')).toHaveLength(1)
  expect(await isIn(BEN)).toBe(true)

  await button(page, tr('Leave the room')).tap()
  await button(page, tr('Exit')).tap()
  await expect.poll(() => isIn(BEN)).toBe(false)
  await title(page).waitFor({ state: 'detached' })
  expect(await button(page, ANAS_ROOM).count()).toBe(0)
})

test('the back key asks whether to leave the room; another press or a tap outside closes the question', async () => {
  const page = await enterRoom(BEN)
  const question = page.getByRole('dialog', { name: 'Leave the room' })
  await page.keyboard.press('Escape')
  await question.waitFor()
  await page.keyboard.press('Escape')
  await question.waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')
  await question.getByRole('button').first().tap({ trial: true })
  await page.touchscreen.tap(187, 406)
  await question.waitFor({ state: 'detached' })
  expect(await title(page).isVisible()).toBe(true)
})

test.each(['Exit', 'Keep'])('a muted seat is unmuted when its user leaves it (%s)', async (way) => {
  const page = await enterRoom(BEN)
  const seat = { roomId: '500', position: 3 }
  const isMute = async () => {
    const seats = await peer.as<{ isMute: boolean }[]>(ANA, 'GET /api/room/mic/list/info', seat)
    return seats[seat.position]?.isMute
  }
  await peer.as(BEN, 'POST /api/room/mic/up', seat)
  await peer.as(BEN, 'POST /api/room/mic/mute', seat)
  await button(page, 'Ben, Muted').waitFor()
  await button(page, 'Leave the room').tap()
  await button(page, way).tap()
  if (way === 'Keep') {
    await title(page).waitFor({ state: 'detached' })
    await button(page, 'Leave the room').tap()
  }
  await expect.poll(isMute).toBe(false)
})

test('a new user sees the tutorial once', async () => {
  const mark = 'vomo.is_first_enter_room'
  const forget = (page: Page) => page.addInitScript((key) => localStorage.removeItem(key), mark)
  const page = await open('/main', { uid: BEN, before: forget })
  await page.getByText(ANAS_ROOM, { exact: true }).first().tap()
  for (const text of ['Edit Room Information', 'Fun games']) await button(page, text).tap()
  await button(page, 'Tap here to chat').waitFor()
  await button(page, 'SKIP').tap()
  await expect.poll(() => page.evaluate((key) => localStorage.getItem(key), mark)).toBe('true')
})

test('the owner can plan a party inside the room', async () => {
  const page = await enterRoom(1001)
  await page.getByRole('heading', { name: "Ana's room" }).tap()
  const sheet = page.getByRole('dialog', { name: "Ana's room" })
  await sheet.getByRole('tab', { name: 'Party' }).tap()
  await sheet.getByRole('button', { name: 'Create Party' }).tap()
  await page.getByPlaceholder('Please enter your event topic').waitFor()
  await page.goBack()
  await sheet.getByRole('button', { name: 'Create Party' }).waitFor()
})

test('a guest can follow the room, and the owner has no button for it', async () => {
  const requests = () => peer.requests('/api/follow/room/saveFollow').length
  const follow = button(await enterRoom(BEN), 'Follow')
  peer.script('/api/follow/room/saveFollow', { code: 500, message: 'Not now' })
  await follow.tap()
  await expect.poll(requests).toBe(1)
  await follow.tap()
  await follow.waitFor({ state: 'detached' })
  expect(requests()).toBe(2)
  expect(await button(await enterRoom(ANA), 'Follow').count()).toBe(0)
})

test('a locked room opens only with its password', async () => {
  const page = await chooseRoom(ANA, BENS_ROOM)
  const digits = page.getByRole('textbox', { name: 'Please enter the password' })
  await digits.pressSequentially('9x٩99')
  expect(await digits.inputValue()).toBe('9999')
  await button(page, 'Confirm').tap()
  await expect.poll(() => digits.inputValue()).toBe('')
  await digits.pressSequentially('1234')
  await page.keyboard.press('Enter')
  await title(page, BENS_ROOM).waitFor()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('on the smallest phones, the chat stays visible below twenty seats, a PK and a game', async () => {
  await sit(BEN, 1)
  const page = await enterRoom(ANA)
  await page.setViewportSize({ width: 320, height: 568 })
  await peer.as(ANA, 'POST /api/room/mic/adjust', { roomId: '500', micType: 6 })
  const pkUserList = [ANA, BEN].map((uid, i) => ({ uid, identity: i + 1, micIndex: i }))
  await peer.as(ANA, 'POST /api/room/pk/begin', { roomId: '500', duration: 3, pkUserList })
  await page.getByRole('region', { name: 'PK' }).waitFor()
  await page.locator('[data-seat="19"]').waitFor()
  const heightOfChat = () =>
    page.getByRole('log').evaluate((log) => {
      const { top, bottom } = log.parentElement!.getBoundingClientRect()
      return Math.min(bottom, innerHeight - 44) - top
    })
  await expect.poll(heightOfChat).toBeGreaterThan(90)
  await peer.as(ANA, 'POST /api/lobby/open', { roomId: '500', status: 1, lobbyType: 1 })
  await button(page, 'Minimize').waitFor()
  await expect.poll(heightOfChat).toBeGreaterThan(90)
})
