import type { Page } from 'playwright-core'
import { afterAll, afterEach, beforeEach, expect, test } from 'vitest'
import { startVoiceService } from '../kit/official_voice'
import { startWindows } from './windows'

const { peer, browser, errors, enter, sit, reset, stop } = await startWindows()
const { service, join } = await startVoiceService(browser, peer.origin)
beforeEach(async () => {
  await reset()
  service.reset()
})
afterEach(() => expect(errors.splice(0)).toEqual([]))
afterAll(stop)

/** Opens windows in a room that use the official voice package. */
const meet = (...uids: number[]) => enter('505', uids, join)
const [ana, ben] = [1001, 1002]
const hears = (page: Page) => page.waitForFunction(() => window.voice.isHearing())
const hearsNothing = (page: Page) => page.waitForFunction(() => !window.voice.isHearing())

test('two users on seats hear each other, also after a break, and show as speaking only while they speak', async () => {
  const [first, second] = await meet(ana, ben)
  for (const page of [first!, second!]) await page.evaluate(() => window.voice.sit())
  await Promise.all([first!, second!].map(hears))
  const isShown = () => first!.evaluate((uid) => window.voice.isShownSpeaking(uid), ben)
  await expect.poll(isShown).toBe(true)
  await second!.evaluate(() => window.voice.hum(0.001)) // background noise
  await expect.poll(isShown).toBe(false)
  // All seats are free now, so both users leave the voice channel.
  service.delays.leave = 500
  for (const page of [first!, second!]) await page.evaluate(() => window.voice.stand())
  await hearsNothing(second!)
  await first!.evaluate(() => window.voice.sit())
  await hears(second!)
})

test('the voice panel for developers shows who joins, speaks and leaves', async () => {
  await sit('505') // keeps the channel open
  const [listener, singer] = await meet(ana, ben)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
  const events = (page: Page) => page.evaluate(() => window.voice.events())
  await expect.poll(() => events(singer!)).toContain('connection_changed publish=published')
  await singer!.evaluate(() => window.voice.leave())
  const news = ['user_joined', 'user_published', 'user_offline'].map((event) => `${event} uid=${ben}`)
  await expect.poll(() => events(listener!)).toEqual(expect.arrayContaining(news))
})

test('a slow connection is established, and a broken one is restored', async () => {
  service.delays = { choose: 3000, join: 3500, leave: 0 }
  const [singer, listener] = await meet(ana, ben)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
  service.cut()
  await expect.poll(() => service.joinedAgain.toSorted()).toEqual([ana, ben])
  await singer!.evaluate(() => window.voice.stand())
  await hearsNothing(listener!)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
})

test('a second device takes over the voice channel, and the first one asks whether to reconnect', async () => {
  await sit('505')
  const [first] = await meet(ana)
  await expect.poll(() => service.joined).toEqual([ana])
  const [second, listener] = await meet(ana, ben)
  await first!.waitForFunction(() => window.voice.isAskedToReconnect())
  await second!.evaluate(() => window.voice.sit())
  await hears(listener!)
  expect(service.joined.filter((uid) => uid === ana)).toHaveLength(2)
})
