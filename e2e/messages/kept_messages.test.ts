import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const [ana, dina] = [1001, 1004]
const chat = (page: Page) => page.getByRole('log', { name: 'Chat' }).last()
const location = `/main/p2p-chat?target-u-i-d=${dina}&is-on-room=false`
const restart = (page: Page) => page.goto(`${peer.origin}/?#${location}`)
const write = (text: string) => peer.as(dina, 'RPC im/send', { userID: `${ana}`, element: { type: 'text', text } })

test('stored messages show after a start without a connection, and missed ones are added later', async () => {
  const page = await open(location, { uid: ana })
  await write('See you at nine')
  await chat(page).getByText('See you at nine').waitFor()
  peer.setLinks('refused')
  peer.cutLinks()
  await write('Or at ten?')
  await restart(page)
  await chat(page).getByText('See you at nine').waitFor()
  expect(await chat(page).getByText('Or at ten?').count()).toBe(0)
  peer.setLinks('open')
  await chat(page).getByText('Or at ten?').waitFor()
  expect(await chat(page).getByText('See you at nine').count()).toBe(1)
})

test('a picture that failed to send can be sent again after a restart', async () => {
  const page = await open(location, { uid: ana })
  peer.script('im/send', { code: 500 })
  await page.getByRole('button', { name: 'More' }).last().tap()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Album' }).tap()
  await (await chooser).setFiles('peer/files/demo/covers/beach.webp')
  await page.getByRole('button', { name: 'Resend' }).waitFor()
  await restart(page)
  await page.getByRole('button', { name: 'Resend' }).tap()
  const received = () =>
    peer.as<{ element: { type: string; original: string } }[]>(dina, 'RPC im/history', { userID: `${ana}`, count: 1 })
  await expect.poll(received).toMatchObject([{ element: { type: 'image' } }])
  const [picture] = await received()
  expect((await fetch(picture!.element.original)).headers.get('content-type')).toBe('image/webp')
  await page.getByRole('button', { name: 'Resend' }).waitFor({ state: 'detached' })
})
