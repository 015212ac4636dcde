import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { startOfficialChat } from '../kit/official_chat'
import { open, peer } from '../kit/open'

const { connectPage, cut, stop } = await startOfficialChat()
afterAll(stop)

const [una, ben] = [1020, 1002]
/** Opens Una's chat with Ben. She can see which messages were read. */
function openChat() {
  peer.script('/token/tim', { data: { appID: 1_400_000_001, token: 'signature' } }, 9)
  return open(`/main/p2p-chat?target-u-i-d=${ben}&is-on-room=false`, { uid: una, before: connectPage })
}
async function write(from: number, text: string) {
  peer.shiftClock(1000)
  const message = { userID: `${from === una ? ben : una}`, element: { type: 'text', text } }
  return peer.as<{ msgID: string }>(from, 'RPC im/send', message)
}
const read = () => peer.as(ben, 'RPC im/read', { userID: `${una}` })
const chat = (page: Page) => page.getByRole('log', { name: 'Chat' })
const line = (page: Page, text: string) => chat(page).getByText(text, { exact: true })
const withMark = (page: Page) =>
  chat(page)
    .getByAltText('Read')
    .evaluateAll((marks) => marks.map((mark) => mark.parentElement!.textContent))

test('the official package loads older messages, and shows which ones are read, changed or revoked', async () => {
  for (let i = 0; i < 25; i++) await write(i % 2 ? una : ben, `${i}`)
  await read()
  await write(una, 'Unread')
  const page = await openChat()
  await line(page, 'Unread').waitFor({ timeout: 30_000 }) // includes the start of the application
  await chat(page).hover()
  while (!(await line(page, '0').count())) await page.mouse.wheel(0, -400)
  expect((await withMark(page)).sort()).toEqual(Array.from({ length: 12 }, (_, i) => `${2 * i + 1}`).sort())
  await read()
  await expect.poll(() => withMark(page)).toContain('Unread')
  await expect.poll(() => peer.as(una, 'RPC im/unread')).toBe(0)

  const { msgID } = await write(ben, 'Rude')
  await line(page, 'Rude').waitFor()
  const element = { type: 'text', text: '***' }
  await peer.as(ben, 'RPC im/moderate', { msgID, element, cloudCustomData: '{"type":0}' })
  await line(page, '***').waitFor()
  await peer.as(ben, 'RPC im/revoke', { msgID })
  await line(page, '***').waitFor({ state: 'detached' })
})

test('texts and pictures are sent by the official package', async () => {
  const page = await openChat()
  await page.getByRole('textbox', { name: 'Write a message' }).fill('Hello')
  await page.getByRole('button', { name: 'Send' }).tap()
  await line(page, 'Hello').tap() // otherwise the next tap would count as the second one on "Send"
  await page.getByRole('button', { name: 'More' }).last().tap()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Album' }).tap()
  const buffer = await readFile('peer/files/demo/covers/beach.webp')
  await (await chooser).setFiles({ name: '1000012345', mimeType: 'image/webp', buffer }) // as some phones name it
  const got = () => peer.as(ben, 'RPC im/history', { userID: `${una}`, count: 2 })
  await expect.poll(got).toMatchObject([{ element: { type: 'image' } }, { element: { type: 'text', text: 'Hello' } }])
  await expect.poll(() => chat(page).getByRole('button', { name: 'Resend' }).count()).toBe(0)
})

test('after a lost connection, the chat loads the missed messages and can send again', async () => {
  await write(ben, 'Before')
  const page = await openChat()
  await line(page, 'Before').waitFor()
  cut()
  await write(ben, 'Meanwhile')
  await line(page, 'Meanwhile').waitFor({ timeout: 30_000 })
  await page.getByRole('textbox', { name: 'Write a message' }).fill('After')
  await page.getByRole('button', { name: 'Send' }).tap()
  await expect
    .poll(() => peer.as(ben, 'RPC im/history', { userID: `${una}`, count: 1 }))
    .toMatchObject([{ element: { text: 'After' } }])
})

test('a sign-in on another device ends the session here, and the next user sees their own messages', async () => {
  await write(una, 'To Ben')
  const page = await openChat()
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).last().tap()
  await line(page, 'To Ben').waitFor()
  await peer.as(una, 'RPC im/login')
  await page.getByText('Your account was logged in from another device').waitFor()
  await tap('OK')
  await page.getByRole('checkbox').tap()
  await tap('Phone Number')
  await page.getByPlaceholder('Phone Number').fill('5550002')
  await tap('Next')
  await page.getByPlaceholder('Enter password').fill('123456')
  await tap('Next')
  await page.getByRole('navigation').getByRole('button', { name: 'Message' }).tap()
  await page.getByText('To Ben').tap()
  await line(page, 'To Ben').waitFor()
  await write(una, 'Are you there?')
  await line(page, 'Are you there?').waitFor()
})
