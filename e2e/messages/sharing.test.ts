import { expect, test } from 'vitest'
import { ANAS_ROOM, enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

const [ana, ben, chloe] = [1001, 1002, 1003]
const chatWith = (uid: number) => `/main/p2p-chat?target-u-i-d=${uid}&is-on-room=false`

test('a room is shared only once despite several taps and a lost response, and its card opens it', async () => {
  const page = await enterRoom(ben)
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last()
  await button('More').tap()
  await button('Share').tap()
  await button('Friends').tap()
  await page.getByRole('tab', { name: 'Friends' }).tap()
  await button(/^Chloe/).tap()
  peer.script('im/send', { code: 240002, message: 'Not this way' })
  await button('Confirm').tap()
  await page.getByText('Not this way').waitFor()
  peer.script('im/send', { lose: 'reply' })
  await button('Confirm').evaluate((confirm: HTMLElement) => [1, 2, 3].forEach(() => confirm.click()))
  await page.getByText('Click on the room to chat').waitFor()
  await page.getByText('Share to your friends').waitFor({ state: 'detached' })

  const friend = await open(chatWith(ben), { uid: chloe })
  await friend.getByText('Click on the room to chat').tap()
  await friend.getByRole('heading', { name: ANAS_ROOM, exact: true }).waitFor()
  const sent = peer.requests('im/send').map(({ body }) => JSON.parse(body).msgID)
  expect(new Set(sent).size).toBe(2)
})

test('a party can be shared from the list with a user from the recent chats', async () => {
  const page = await open('/main', { uid: ben })
  await page.getByRole('tab', { name: 'Party', exact: true }).tap()
  await page
    .getByRole('listitem')
    .filter({ hasText: 'Friday song' })
    .getByRole('button', { name: 'Share', exact: true })
    .tap()
  await page.getByRole('button', { name: /^Ana/ }).last().tap()
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  const friend = await open(chatWith(ben), { uid: ana })
  await friend.getByText('Friday song').tap()
  await friend.locator('[data-mark=roomInfo]').waitFor()
})
