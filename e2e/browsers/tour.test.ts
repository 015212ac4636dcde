import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { startPeer } from '../../peer/server'
import { PASSWORD } from '../../peer/world/people/accounts'
import type {} from '../players/serve'
import { isFirefoxThere, startFirefox } from './firefox'
import { type Hands, use } from './hands'
import { isWebKitThere, startWebKit } from './webkit'

describe.each([
  ['Firefox', isFirefoxThere, startFirefox],
  ['WebKit', isWebKitThere, startWebKit],
])('in %s', (_, isThere, start) => {
  if (!isThere) return test.skip('the browser is not installed')
  let peer: Awaited<ReturnType<typeof startPeer>>
  let hands: Hands
  beforeAll(async () => {
    peer = await startPeer()
    hands = await start()
  })
  afterAll(async () => {
    await hands?.stop()
    await peer.stop()
  })
  const errors = () => hands.run(() => window.errors)

  test('a user signs in, writes a message and enters a room', async () => {
    await hands.visit(peer.origin)
    await hands.run(() => {
      window.errors = []
      addEventListener('error', ({ error }) => error && window.errors.push(`${error}`))
      addEventListener(
        'unhandledrejection',
        ({ reason }) => reason.name !== 'CancelledError' && window.errors.push(`${reason}`),
      )
    })
    await use(hands, 'Phone Number')
    await use(hands, 'Agree to Continue')
    await use(hands, 'Phone Number', '5550002')
    await use(hands, 'Next')
    await use(hands, 'Enter password', PASSWORD)
    await use(hands, 'Next')

    await use(hands, 'Message')
    await use(hands, 'Ana')
    await use(hands, 'Write a message', 'Hello from here')
    await use(hands, 'Send')
    await use(hands, 'Hello from here')
    await use(hands, 'Back')
    await use(hands, 'Home')
    await use(hands, "Ana's room")
    await use(hands, 'Say hi')
    expect(await errors()).toEqual([])
  })

  test.each(['demo/gifts/cake.svga', 'demo/gifts/castle.mp4', 'assets/animations/combo_effect.pag'])(
    '%s is drawn',
    async (src) => {
      await hands.visit(`${peer.origin}/e2e/players/index.html`)
      await expect.poll(() => hands.run(() => 'stage' in window)).toBe(true)
      await hands.run((src) => window.stage.show({ it: { src } }), src)
      await expect.poll(() => hands.run(() => window.stage.seen().some(({ filled }) => filled > 0.1))).toBe(true)
    },
  )
})

declare global {
  interface Window {
    /** Errors that the page has thrown and nothing has caught. */
    errors: string[]
  }
}
