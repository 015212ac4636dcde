import { expect, test } from 'vitest'
import { enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [owner, guest] = [1001, 1002]
const roomId = '500'

async function enter() {
  const page = await enterRoom(guest)
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  return { page, button, isShown: (text: string | RegExp) => page.getByText(text).first().waitFor() }
}

test('a guest can write a message and open the emoji', async () => {
  const { page, button } = await enter()
  const sheet = page.getByRole('dialog', { name: 'Chat' })
  await button('Say hi').tap()
  await page.keyboard.type('Hello all')
  await page.keyboard.press('Enter')
  const said = () => peer.requests('/api/room/msg/push').filter(({ body }) => body.includes('Hello all'))
  await expect.poll(said).toHaveLength(1)
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'detached' })
  await button('Faces').tap()
  await sheet.getByRole('button', { name: 'Keyboard' }).waitFor()
})

test('a user on a seat can always mute, even if the server refuses, but not unmute too often', async () => {
  const { page, button, isShown } = await enter()
  expect(await button('Mute the Mic').count()).toBe(0)
  await sit(guest, 2)
  // A lock keeps others away, but doesn't affect the user who has the seat.
  await peer.as(owner, 'POST /api/room/mic/lock', { roomId, position: 2, isLock: true })
  const isMute = async () => {
    const seats = await peer.as<{ isMute: boolean }[]>(owner, 'GET /api/room/mic/list/info', { roomId })
    return seats[2]?.isMute
  }
  peer.script('/api/room/mic/mute', { code: 1000, message: 'Not now' })
  await button('Mute the Mic').tap()
  await isShown('Not now')
  await button('Unmute the Mic').tap()
  await button('Mute the Mic').tap()
  await button('Unmute the Mic').tap()
  await isShown('Too many operations, please try again later.')
  await expect.poll(isMute).toBe(true)
  const tapAgain = async () => {
    if (await button('Unmute the Mic').isVisible()) await button('Unmute the Mic').tap()
    return isMute()
  }
  await expect.poll(tapAgain, { interval: 500, timeout: 8000 }).toBe(false)
  await button('Mute the Mic').waitFor()
  await page.context().grantPermissions(['microphone'])
  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotReadableError'))
  })
  await peer.as(guest, 'POST /api/room/mic/down', { roomId, position: 2 })
  await button('Mute the Mic').waitFor({ state: 'detached' })
  await sit(guest, 3)
  await button('Unmute the Mic').tap()
  await isShown("The microphone isn't available now")
})

test('a silenced user sees when the silence ends, and can write again from then on', async () => {
  await peer.as(owner, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  await peer.as(owner, 'POST /api/room/manager/silence', { roomId, targetUid: guest, type: 1, timeType: 1 })
  const { page, button, isShown } = await enter()
  for (const name of ['Silence', 'Faces']) {
    await button(name).tap()
    await isShown(/You can .* \S?\d{4}-\d\d-\d\d \d\d:\d\d:\d\d/)
  }
  expect(await page.getByRole('dialog').count()).toBe(0)
  const endTime = Date.now() + 1000
  peer.push(`room:${roomId}`, 'RoomUserPublicScreenSilenceUpdate', { eventType: 1, uid: guest, endTime })
  await button('Say hi').waitFor()
})

test('one tap sends a gift to all users on seats, and none if all seats are free', async () => {
  const [lucky] = await peer.as<object[]>(guest, 'GET /api/gift/info/lucky/list')
  peer.script('/api/gift/info/lucky/list', { data: [lucky] }) // with several, the button changes, and ignores taps just after that
  const { page, button, isShown } = await enter()
  const gift = page.locator('[aria-label^="Send: "][aria-busy=false]')
  const orders = () => peer.requests('/api/gift/send').map(({ body }) => JSON.parse(body))
  await gift.click({ delay: 1000 }) // a quick tap on a button that has just appeared would be ignored
  await isShown('There is no one to send the gift to')
  await sit(1003, 4)
  await sit(owner, 1)
  await page.locator('[data-seat]').and(button('Ana')).waitFor()

  peer.script('/api/gift/send', { delay: 300 })
  await gift.dblclick()
  const order = { targetUids: [owner, 1003], sendType: 2, giftCount: 1 }
  await expect.poll(orders).toEqual([expect.objectContaining(order)])
  peer.script('/api/gift/send', { code: 10203, message: 'Somebody can get no gifts' })
  await gift.tap()
  await button('Cancel').tap()

  peer.script('/api/gift/send', { code: 10003, message: 'Too few coins' })
  await gift.tap()
  await isShown('Too few coins')
  await button('Recharge').tap()
  await page.locator('iframe').waitFor()
  expect(orders()).toHaveLength(3)
})

test('the last button shows popular games one after the other, and then the menu', async () => {
  const { page } = await enter()
  const shown = page.locator('[data-mark=roomMore] [aria-hidden=false] img')
  for (const picture of [/covers\/games/, /covers\/football/, /ic_menu_new/])
    await expect.poll(() => shown.getAttribute('src')).toMatch(picture)
  await page.getByRole('button', { name: 'More' }).tap()
  await page.getByRole('heading', { name: 'Basic Tools' }).waitFor()
})
