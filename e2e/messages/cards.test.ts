import { expect, test } from 'vitest'
import { allCards } from '../../peer/world/messages/cards'
import { ANAS_ROOM, chooseRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

/** These two users have sent each other a card of every kind. */
const [GUS, HANA] = [1007, 1008]
const chatWith = (uid: number) => `/main/p2p-chat?target-u-i-d=${uid}&is-on-room=false`

test('an invitation can be answered only once, and both users see the answer', async () => {
  const page = await open(chatWith(HANA), { uid: GUS })
  const waiting = page.getByRole('button', { name: 'Reject' })
  await expect.poll(() => waiting.count()).toBe(3)

  await waiting.last().dblclick({ delay: 500 }) // quick taps on a button that has just appeared would be ignored
  await expect.poll(() => waiting.count()).toBe(2)
  expect(peer.requests('/api/bd/channel/operation')).toHaveLength(1)

  peer.script('/api/agent/operation', { code: 1000, message: 'Try again' })
  await page.getByRole('button', { name: 'Accept' }).last().tap()
  const tips = page.getByRole('dialog', { name: 'Tips' })
  await tips.getByText('After becoming a live-streamer').waitFor()
  await tips.getByRole('button', { name: 'OK' }).tap()
  await page.getByText('Try again').waitFor()
  await tips.getByRole('button', { name: 'OK' }).tap()
  await tips.waitFor({ state: 'detached' })
  await expect.poll(() => waiting.count()).toBe(1)

  const other = await open(chatWith(GUS), { uid: HANA })
  await expect.poll(() => other.getByText('Pending Acceptance').count()).toBe(1)
})

test('a tap on the small picture of a pair makes it the large one', async () => {
  const page = await open(chatWith(HANA), { uid: GUS })
  const small = page.getByRole('button', { name: 'Picture' }).last()
  const shown = () => small.locator('img').first().getAttribute('src')
  const first = await shown()
  await small.tap()
  await expect.poll(shown).not.toBe(first)
  await small.tap()
  await expect.poll(shown).toBe(first)
  await small.locator('..').tap({ position: { x: 20, y: 100 } })
  await page.getByPlaceholder('Say hi').waitFor()
})

test('pictures that load late or fail don’t move the messages above them', async () => {
  let show = () => {}
  const shown = new Promise<void>((resolve) => (show = resolve))
  const write = (element: object) => peer.as(HANA, 'RPC im/send', { userID: `${GUS}`, element })
  await write({ type: 'text', text: 'Look!' })
  for (const file of ['covers/beach', 'covers/none'])
    await write({ type: 'image', thumbnail: `${peer.origin}/demo/${file}.webp` })
  const page = await open(chatWith(HANA), {
    uid: GUS,
    before: (page) => page.route('**/covers/**', (route) => shown.then(() => route.continue())),
  })
  const place = () => page.getByText('Look!').boundingBox()
  const [late, lost] = [-2, -1].map((i) => page.getByRole('log').getByRole('button', { name: 'Picture' }).nth(i))
  await lost!.waitFor()
  await page
    .getByRole('listitem')
    .last()
    .evaluate((row) => Promise.all(row.getAnimations().map((entry) => entry.finished)))
  const before = await place()
  show()
  await late!.locator('[data-loaded]').waitFor()
  await lost!.locator('[src*=defalut]').waitFor()
  expect(await place()).toEqual(before)
})

test('in a chat over a room, the card of another room opens that room and closes the sheets', async () => {
  const page = await chooseRoom(GUS, 'Morning coffee')
  await page.getByRole('heading', { name: 'Morning coffee', exact: true }).waitFor()
  await page.getByRole('button', { name: 'Message', exact: true }).last().tap()
  await page.getByRole('dialog', { name: 'Message' }).getByText('Hana').tap()
  await peer.as(HANA, 'RPC im/send', { userID: `${GUS}`, element: allCards(HANA, GUS)[0] })
  await page.getByText('Click on the room to chat').last().tap()
  await page.getByRole('heading', { name: ANAS_ROOM, exact: true }).waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
})
