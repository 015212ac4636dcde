import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../kit/drag'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

const [ana, ben] = [1001, 1002]
const field = (page: Page) => page.getByRole('textbox', { name: 'Write a message' })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const messages = (page: Page) => page.getByRole('log', { name: 'Chat' }).last()
const line = (page: Page, text: string) => messages(page).getByText(text, { exact: true })

const chatWith = (uid: number, me: number) => open(`/main/p2p-chat?target-u-i-d=${uid}&is-on-room=false`, { uid: me })

/** Opens the chat with a user while staying in the room. */
async function chatInRoom(me: number, name: string) {
  const page = await enterRoom(me)
  await expect.poll(() => peer.listeners(`im:${me}`)).toContain(me) // until then, the button only reconnects
  await button(page, 'Message').last().tap()
  await page.getByRole('dialog').getByText(name, { exact: true }).tap()
  await field(page).waitFor()
  return page
}

async function say(page: Page, text: string) {
  await field(page).fill(text)
  await button(page, 'Send').tap()
}

test('two users chat, one of them in a room, and a message is sent once after a lost connection', async () => {
  const [guest, host] = [await chatInRoom(ben, 'Ana'), await chatWith(ben, ana)]
  await say(guest, 'I am in your room')
  await line(host, 'I am in your room').waitFor()
  await say(host, 'I see you')
  await line(guest, 'I see you').tap() // otherwise the next tap would count as the second one on "Send"

  await button(guest, 'More').last().tap()
  const chooser = guest.waitForEvent('filechooser')
  await button(guest, 'Album').tap()
  await (await chooser).setFiles('peer/files/demo/covers/beach.webp')
  await button(host, 'Picture').tap()
  await button(host, 'Download').waitFor()
  await button(host, 'Close').tap()

  peer.setLinks('refused')
  peer.cutLinks()
  await say(guest, 'Still there?')
  await line(guest, 'Still there?').waitFor()
  await guest.getByText('Network interruption, click to reconnect').waitFor()
  peer.setLinks('open')
  await line(host, 'Still there?').waitFor()
  await expect.poll(() => guest.getByText('Network interruption, click to reconnect').count()).toBe(0)
  for (const page of [guest, host]) expect(await line(page, 'Still there?').count()).toBe(1)
})

test('another page above the chat doesn’t change the typed text or the scroll position', async () => {
  const text = (i: number) => `Message ${i}`
  const write = (text: string) => peer.as(ana, 'RPC im/send', { userID: `${ben}`, element: { type: 'text', text } })
  for (let i = 0; i < 45; i++) await write(text(i))
  const page = await chatInRoom(ben, 'Ana')
  await line(page, text(44)).waitFor()
  await messages(page).hover()
  while (!(await line(page, text(0)).count())) await page.mouse.wheel(0, -400)
  await line(page, text(20)).scrollIntoViewIfNeeded()
  await field(page).fill('My long story')
  const { y } = (await line(page, text(20)).boundingBox())!
  await button(page, 'More').tap()
  await page.getByRole('heading', { name: 'Chat Settings' }).waitFor()
  await write('A new one')
  await button(page, 'Back').tap()
  await line(page, 'A new one').waitFor({ state: 'attached' })
  expect(await field(page).inputValue()).toBe('My long story')
  await expect.poll(async () => Math.abs((await line(page, text(20)).boundingBox())!.y - y)).toBeLessThan(1)
})

test('in a chat over a room, the back key closes the panel, and a swipe closes the sheet', async () => {
  const page = await chatInRoom(ben, 'Ana')
  await button(page, 'More').last().tap()
  await button(page, 'Album').waitFor()
  await page.keyboard.press('Escape')
  await button(page, 'Album').waitFor({ state: 'detached' })

  const { x, y } = (await field(page).boundingBox())!
  await (await drag(page, [x + 5, y + 5], [0, 90]))()
  const title = (await page.getByRole('heading', { name: 'Ana', exact: true }).boundingBox())!
  await (await drag(page, [title.x, title.y], [0, 400]))()
  await field(page).waitFor({ state: 'detached' })
  await page.getByRole('dialog', { name: 'Message' }).waitFor()
})

test('only messages that arrive while the chat is open push the others up with an animation', async () => {
  const page = await open('/main', { uid: ben })
  await page.evaluate(() => {
    const rising: unknown[] = []
    addEventListener('transitionrun', ({ target, propertyName }) => {
      if ((target as Element).closest('[role=log]') && propertyName === 'height') rising.push(target)
    })
    Object.assign(window, { rising })
  })
  const rising = () => page.evaluate(() => (window as unknown as { rising: unknown[] }).rising.length)
  await page.getByRole('navigation').getByRole('button', { name: 'Message' }).tap()
  await page.getByText('Ana', { exact: true }).tap()
  await line(page, "I wouldn't miss it!").waitFor()
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  expect(await rising()).toBe(0)
  await peer.as(ana, 'RPC im/send', { userID: `${ben}`, element: { type: 'text', text: 'Nor would I' } })
  await line(page, 'Nor would I').waitFor()
  await expect.poll(rising).toBe(1)
})

test('a picture can be zoomed with two fingers and saved', async () => {
  const imageUrl = `${peer.origin}/demo/covers/beach.webp`
  const page = await open(`/main/single-image-preview?image-url=${encodeURIComponent(imageUrl)}`, { uid: ana })
  const picture = page.locator(`img[src^="${imageUrl}"][src*="w_4096"]`)
  const { width } = (await picture.boundingBox())!
  const zoom = async () => Math.round((100 * (await picture.boundingBox())!.width) / width)
  const devtools = await page.context().newCDPSession(page)
  /** Moves two fingers to these distances from the middle, in pixels. They stay on the screen. */
  const pinch = async (...distances: number[]) => {
    for (const [i, distance] of distances.entries())
      await devtools.send('Input.dispatchTouchEvent', {
        type: i ? 'touchMove' : 'touchStart',
        touchPoints: [
          { x: 188 - distance, y: 400, id: 0 },
          { x: 188 + distance, y: 400, id: 1 },
        ],
      })
  }
  const letGo = () => devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await pinch(100, 70, 30)
  await expect.poll(zoom).toBe(70)
  await letGo()
  await expect.poll(zoom).toBe(100)
  await pinch(20, 40, 100)
  await letGo() // right after the last movement
  await expect.poll(zoom).toBe(300)
  const isInTheMiddle = async () => {
    const { x, width } = (await picture.boundingBox())!
    return Math.abs(x + width / 2 - 188) < 5
  }
  await expect.poll(isInTheMiddle).toBe(true)

  const download = page.waitForEvent('download')
  await button(page, 'Download').tap()
  expect((await download).suggestedFilename()).toMatch(/\.webp$/)
  await page.getByText('Successfully saved to the album').waitFor()
})

test('a chat shows as pinned only when the server has confirmed it', async () => {
  const page = await chatWith(ana, ben)
  const pin = page.getByRole('switch', { name: 'Pin the Chat' })
  await line(page, 'Are you singing tonight?').waitFor()
  await button(page, 'More').first().tap()
  await pin.tap()
  await expect.poll(() => pin.getAttribute('aria-checked')).toBe('true')
  await button(page, 'Back').tap()
  await button(page, 'More').first().tap()
  expect(await pin.getAttribute('aria-checked')).toBe('true')
  peer.setLinks('refused')
  peer.cutLinks()
  await pin.tap()
  await page.getByText('Network abnormality, please try again later').waitFor()
  expect(await pin.getAttribute('aria-checked')).toBe('true')
})

test('a text with many lines is shortened in the chat, and can be read in a dialog', async () => {
  for (const text of ['Before', `${'A\n'.repeat(400)}The end`])
    await peer.as(ana, 'RPC im/send', { userID: `${ben}`, element: { type: 'text', text } })
  const page = await chatWith(ana, ben)
  await button(page, 'See more').waitFor()
  expect(await line(page, 'Before').evaluate((text) => text.getBoundingClientRect().top > 0)).toBe(true)
  await button(page, 'See more').tap()
  await page.getByRole('dialog').getByText('The end').waitFor()
})
