import { setTimeout as wait } from 'node:timers/promises'
import type { Browser } from 'playwright-core'

/** Opens a window without Playwright's event listeners, which cost a busy page several frames per second. */
export async function openWithoutPlaywright(browser: Browser, url: string, before: string) {
  const devtools = await browser.newBrowserCDPSession()
  const { browserContextId } = await devtools.send('Target.createBrowserContext')
  // The mouse pointer is at (0, 0), outside this window. Otherwise, the browser would look for the element below it after
  // each layout, which phones don't do.
  const place = { left: 1, top: 1, width: 375, height: 812 }
  const { targetId } = await devtools.send('Target.createTarget', { url: 'about:blank', browserContextId, ...place })
  const { sessionId } = await devtools.send('Target.attachToTarget', { targetId })

  const calls = new Map<number, (result: never) => void>()
  devtools.on('Target.receivedMessageFromTarget', ({ message }) => {
    const { id, result } = JSON.parse(message)
    calls.get(id)?.(result as never)
    calls.delete(id)
  })
  let last = 0
  async function send<T>(method: string, params = {}): Promise<T> {
    const id = ++last
    const result = new Promise<T>((resolve) => calls.set(id, resolve))
    await devtools.send('Target.sendMessageToTarget', { sessionId, message: JSON.stringify({ id, method, params }) })
    return result
  }
  async function evaluate<T>(expression: string): Promise<T> {
    return (await send<{ result: { value: T } }>('Runtime.evaluate', { expression, returnByValue: true })).result.value
  }
  /** Waits until the expression is true. */
  async function until(expression: string): Promise<void> {
    while ((await evaluate(`!!(${expression})`)) !== true) await wait(50)
  }

  const screen = { width: 375, height: 812, deviceScaleFactor: 2, mobile: true }
  await send('Emulation.setDeviceMetricsOverride', screen)
  await send('Page.enable')
  await send('Page.addScriptToEvaluateOnNewDocument', { source: before })
  await send('Page.navigate', { url })
  return { send, evaluate, until }
}
