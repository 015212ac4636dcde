import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'
import type {} from '../players/serve'

test('a list loads more items in browsers without idle callbacks and `contentvisibilityautostatechange`', async () => {
  const page = await open('/main', {
    uid: 1001,
    before: (page) =>
      page.addInitScript(() => {
        Reflect.deleteProperty(window, 'requestIdleCallback')
        Reflect.deleteProperty(window, 'ContentVisibilityAutoStateChangeEvent')
        addEventListener('contentvisibilityautostatechange', (event) => event.stopImmediatePropagation(), true)
      }),
  })
  await page.getByText("Ana's room", { exact: true }).waitFor()
  await page.mouse.move(180, 500)
  const scrolled = async () => {
    await page.mouse.wheel(0, 2000)
    return page.getByText('Game night', { exact: true }).count()
  }
  await expect.poll(scrolled).toBe(1)
})

test.each(['VideoFrame', 'requestVideoFrameCallback'])(
  'a film with transparency plays in a browser without %s',
  async (name) => {
    const lack = (name: string) => {
      for (const owner of [window, HTMLVideoElement.prototype]) Reflect.deleteProperty(owner, name)
    }
    const page = await open('', { before: (page) => page.addInitScript(lack, name) })
    await page.goto(`${peer.origin}/e2e/players/index.html`)
    await page.waitForFunction(() => window.stage)
    await page.evaluate(() => window.stage.show({ it: { src: 'demo/gifts/castle.mp4' } }))
    await page.waitForFunction(() => window.stage.seen().some(({ filled }) => filled > 0.1))
  },
)
