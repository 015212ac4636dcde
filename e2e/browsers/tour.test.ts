import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { startPeer } from '../../peer/server'
import { PASSWORD } from '../../peer/world/people/accounts'
import { oddPictures, typeOf } from '../players/odd_pictures'
import type {} from '../players/serve'
import { type BrowserWindow, tapOrType } from './browser_window'
import { isFirefoxThere, startFirefox } from './firefox'
import { isWebKitThere, startWebKit } from './webkit'

describe.each([
  ['Firefox', isFirefoxThere, startFirefox],
  ['WebKit', isWebKitThere, startWebKit],
])('in %s', (_, isThere, start) => {
  if (!isThere) return test.skip('the browser is not installed')
  let peer: Awaited<ReturnType<typeof startPeer>>
  let browser: BrowserWindow
  beforeAll(async () => {
    peer = await startPeer()
    browser = await start()
  })
  afterAll(async () => {
    await browser?.stop()
    await peer.stop()
  })
  const errors = () => browser.run(() => window.errors)

  test('a user signs in, writes a message and enters a room', async () => {
    await browser.visit(peer.origin)
    await browser.run(() => {
      window.errors = []
      addEventListener('error', ({ error }) => error && window.errors.push(`${error}`))
      addEventListener(
        'unhandledrejection',
        ({ reason }) => reason.name !== 'CancelledError' && window.errors.push(`${reason}`),
      )
    })
    await tapOrType(browser, 'Phone Number')
    await tapOrType(browser, 'Agree to Continue')
    await tapOrType(browser, 'Phone Number', '5550002')
    await tapOrType(browser, 'Next')
    await tapOrType(browser, 'Enter password', PASSWORD)
    await tapOrType(browser, 'Next')

    await tapOrType(browser, 'Message')
    await tapOrType(browser, 'Ana')
    await tapOrType(browser, 'Write a message', 'Hello from here')
    await tapOrType(browser, 'Send')
    await tapOrType(browser, 'Hello from here')
    await tapOrType(browser, 'Back')
    await tapOrType(browser, 'Home')
    await tapOrType(browser, "Ana's room")
    await tapOrType(browser, 'Say hi')
    expect(await errors()).toEqual([])
  })

  const openStage = async () => {
    await browser.visit(`${peer.origin}/e2e/players/index.html`)
    await expect.poll(() => browser.run(() => 'stage' in window)).toBe(true)
  }

  test('photos of phones, cameras and other programs are sent as they look', async () => {
    await openStage()
    const pictures = oddPictures((drawing) => browser.run((drawing) => window.stage.draw(drawing), drawing))
    for (const [name, content] of Object.entries(pictures)) {
      if (/webp/i.test(name)) continue // WebKit can't write this format
      const choice = { name, type: typeOf(name), content: await content() }
      const { plain, sent } = await browser.run((choice) => window.stage.pass(choice), choice)
      expect([name, sent, plain.background]).toEqual([name, plain, expect.stringMatching(/1/)])
    }
  })

  test.each(['demo/gifts/cake.svga', 'demo/gifts/castle.mp4', 'assets/animations/combo_effect.pag'])(
    '%s is drawn',
    async (src) => {
      await openStage()
      await browser.run((src) => window.stage.show({ it: { src } }), src)
      await expect.poll(() => browser.run(() => window.stage.seen().some(({ filled }) => filled > 0.1))).toBe(true)
    },
  )
})

declare global {
  interface Window {
    /** Errors that the page has thrown and nothing has caught. */
    errors: string[]
  }
}
