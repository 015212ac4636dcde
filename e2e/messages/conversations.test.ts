import { expect, test } from 'vitest'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

const [dina, ben] = [1004, 1002]
const write = (text: string, to = dina) =>
  peer.as(ben, 'RPC im/send', { userID: `${to}`, element: { type: 'text', text } })

test('a user in a room sees that a message has arrived, reads it there and replies', async () => {
  const page = await enterRoom(dina)
  const button = page.getByRole('main').last().getByRole('button', { name: 'Message' })
  const badge = button.locator('i')
  await button.waitFor()
  expect(await badge.count()).toBe(0)
  await write('Are you there?')
  await badge.tap()

  const list = page.getByRole('dialog', { name: 'Message' })
  await list.getByRole('button', { name: /1.*Ben.*Are you there\?/ }).tap()
  const chat = page.getByRole('dialog').filter({ has: page.getByRole('heading', { name: 'Ben' }) })
  await chat.getByText('Are you there?').waitFor()
  await chat.getByRole('textbox').fill('Right here')
  await chat.getByRole('button', { name: 'Send' }).tap()
  await expect
    .poll(() => peer.as(ben, 'RPC im/history', { userID: `${dina}`, count: 1 }))
    .toMatchObject([{ element: { text: 'Right here' } }])
  await page.keyboard.press('Escape')
  await list.getByText('Right here').waitFor()
  await page.keyboard.press('Escape')
  await list.waitFor({ state: 'detached' })
  expect(await badge.count()).toBe(0)
})

test('the message tab shows new messages, marks them as read, and removes a chat once the server has', async () => {
  const page = await open('/main', { uid: dina })
  const tab = page.getByRole('navigation').getByRole('button', { name: 'Message' })
  await write('First')
  await tab.getByText('1').waitFor()
  await tab.tap()
  await write('Second')
  const row = page.getByRole('button', { name: /2.*Ben.*Second/ })
  await row.waitFor()
  await page.getByRole('button', { name: /as read/ }).tap()
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await tab.getByText('2').waitFor({ state: 'detached' })

  const remove = async () => {
    await page.locator('[role=dialog]').waitFor({ state: 'detached' })
    const second = page.getByText('Second')
    const isReached = (text: Element) => {
      const { x, y } = text.getBoundingClientRect()
      return text.contains(document.elementFromPoint(x + 5, y + 5))
    }
    await expect.poll(() => second.evaluate(isReached)).toBe(true) // the loading view may still cover it
    await second.click({ button: 'right' })
    await page.getByRole('button', { name: 'OK' }).tap()
  }
  peer.script('im/delete', { code: 100 })
  await remove()
  await page.getByText(/Network abnormality/).waitFor()
  await remove()
  await page.getByText("There's nothing here.").waitFor()
})

test('if the connection for messages is lost, a tap on the button reconnects', async () => {
  const page = await enterRoom(dina)
  const button = page.getByRole('main').last().getByRole('button', { name: 'Message' })
  await button.waitFor()
  peer.setLinks('refused')
  peer.cutLinks()
  await button.locator('img').nth(1).waitFor()
  await button.tap()
  const waiting = page.getByRole('dialog', { name: 'Network Connecting' })
  await waiting.waitFor()
  await page.keyboard.press('Escape')
  await page.getByText('Network abnormality, please try again later').waitFor()
  expect(await waiting.count()).toBe(0)
  peer.setLinks('open')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await button.tap()
  await page.getByRole('dialog', { name: 'Message' }).waitFor()
})
