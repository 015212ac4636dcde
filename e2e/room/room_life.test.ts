import { expect, test } from 'vitest'
import { enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [ana, ben, chloe] = [1001, 1002, 1003]
const roomId = '500'

test('an emoji game plays on the seat and in the chat, and its result stays in the chat', async () => {
  await sit(chloe, 2)
  const page = await enterRoom(ben)
  await page.getByRole('button', { name: 'Chloe', exact: true }).waitFor()
  const outcome = 'img[src^="blob:"]'
  /** The result shows on the seat only for a moment. */
  const isSeen = page.waitForFunction((outcome) => document.querySelector(`[data-seat="2"] ${outcome}`), outcome)
  const groups: any = await peer.as(chloe, 'GET /api/expression/queryList')
  const hand = groups.flatMap((group: any) => group.expressionInfoDTOS).find(({ type }: any) => type === 2)
  await peer.as(chloe, 'POST /api/room/msg/push', {
    roomId,
    event: 'RoomScreenExpressionEvent',
    data: JSON.stringify(hand),
  })
  const seat = page.locator('[data-seat="2"]')
  await seat.locator('canvas').first().waitFor()
  await page.getByRole('log').locator(outcome).waitFor()
  await isSeen
  await seat.locator(outcome).waitFor({ state: 'detached' })
  expect(await page.getByRole('log').locator(outcome).count()).toBe(1)
})

test('a line in the chat leads to the lucky wheel, and the charm of a seat to its supporters', async () => {
  await sit(chloe, 2)
  const page = await enterRoom(ben)
  await peer.as(chloe, 'POST /api/wheel/createLuckyWheel', { roomId, entryFee: 100, canParticipateNumber: 5 })
  const wheel = page.getByRole('dialog')
  const closeWheel = async () => {
    await wheel.waitFor()
    await page.keyboard.press('Escape')
    await wheel.waitFor({ state: 'detached' })
  }
  await closeWheel()
  const join = page.getByRole('log').getByRole('button', { name: 'Join 100' })
  const strayTap = join.evaluate(async (button) => {
    const { y } = button.getBoundingClientRect()
    while (button.getBoundingClientRect().y === y) await new Promise(requestAnimationFrame)
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  })
  await peer.as(chloe, 'POST /api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data: 'Hello' })
  await strayTap // a new line has just moved the button under the finger, so the tap only opens the wheel
  await closeWheel()
  expect(peer.requests('/api/wheel/joinLuckyWheel')).toEqual([])
  await join.click({ delay: 500 })
  await closeWheel()
  expect(peer.requests('/api/wheel/joinLuckyWheel')).toHaveLength(1)

  const gift = { roomId, giftId: 101, giftCount: 9, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
  await peer.as(ana, 'POST /api/gift/send', { ...gift, targetUids: [chloe] })
  await page.getByRole('log').getByText('x9').waitFor()
  await page.getByRole('button', { name: 'Charm: 9' }).tap()
  await page.getByRole('dialog', { name: 'Charm: Chloe' }).getByRole('button', { name: 'Ana' }).waitFor()
})

test('a guest sees who wins in games, minimises the games, and opens one of them', async () => {
  await peer.as(ana, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  const page = await enterRoom(ben)
  await peer.as(ana, 'POST /api/lobby/open', { roomId, status: 1, lobbyType: 1 })
  await page.getByText('Win 500', { exact: true }).waitFor()
  peer.push(`room:${roomId}`, 'RoomGameAwardEvent', { nick: 'Mona', win: 77_000 })
  expect(await page.getByRole('listitem').filter({ hasText: 'Mona' }).innerText()).toContain('Win 77k')

  await page.getByRole('button', { name: 'Minimize' }).tap()
  await page.getByRole('button', { name: 'Seat 3', exact: true }).waitFor()
  await page.getByRole('button', { name: 'Game', exact: true }).tap()
  await page.getByRole('button', { name: 'Penalties' }).tap()
  await page.frameLocator('iframe').getByRole('button', { name: 'Toss' }).waitFor()
})
