import type { Page } from 'playwright-core'
import { afterAll, beforeEach, expect, test } from 'vitest'
import { startWindows } from './windows'

const { peer, enter, meet, reset, stop } = await startWindows()
beforeEach(reset)
afterAll(stop)

const hears = (page: Page) => page.waitForFunction(() => window.voice.isHearing())
const hearsNothing = (page: Page) => page.waitForFunction(() => !window.voice.isHearing())

test('everybody in a room hears a user on a seat, and silence follows within 200 ms of a mute', async () => {
  const [singer, ...listeners] = await meet('505', 1002, 1003, 1004)
  const [first] = listeners
  await first!.evaluate(() => window.voice.demandTap())
  await singer!.evaluate(() => window.voice.sit())
  await first!.waitForFunction(() => window.voice.isSoundBlocked())
  await first!.mouse.click(9, 9)
  expect(await first!.evaluate(() => window.voice.isSoundBlocked())).toBe(false)
  await Promise.all(listeners.map(hears))
  for (const silence of ['mute', 'stand'] as const) {
    const start = await singer!.evaluate((silence) => {
      void window.voice[silence]()
      return Date.now()
    }, silence)
    for (const listener of listeners) {
      await hearsNothing(listener)
      expect((await listener.evaluate(() => window.voice.heard.last)) - start).toBeLessThan(200)
    }
    if (silence === 'stand') break
    await singer!.evaluate(() => window.voice.unmute())
    await Promise.all(listeners.map(hears))
  }
})

test('the voice panel for developers shows who joins, speaks and leaves', async () => {
  const [listener, singer] = await meet('505', 1003, 1002)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
  const events = (page: Page) => page.evaluate(() => window.voice.events())
  await expect.poll(() => events(singer!)).toContain('connection_changed publish=published')
  await singer!.evaluate(() => window.voice.leave())
  const news = ['user_joined', 'user_published', 'user_offline'].map((event) => `${event} uid=1002`)
  await expect.poll(() => events(listener!)).toEqual(expect.arrayContaining(news))
})

test('two users on seats hear each other, until one of them uses another device', async () => {
  const singers = await meet('505', 1002, 1003)
  for (const singer of singers) await singer.evaluate(() => window.voice.sit())
  await Promise.all(singers.map(hears))
  const [device] = await enter('505', [1002])
  await singers[0]!.waitForFunction(() => window.voice.isAskedToReconnect())
  await hears(device!)
})

test('after a change of rooms, the user is heard only in the new one', async () => {
  const [singer, former, audience] = await meet('505', 1002, 1003, 1005)
  const [next] = await meet('506', 1004)
  await singer!.evaluate(() => window.voice.sit())
  await hears(former!)
  expect(await next!.evaluate(() => window.voice.isHearing())).toBe(false)
  await singer!.evaluate(() => window.voice.enter('506'))
  await singer!.evaluate(() => window.voice.sit())
  await hears(next!)
  expect(await former!.evaluate(() => window.voice.isHearing())).toBe(false)
  await former!.evaluate(() => window.voice.sit())
  await hears(audience!)
  expect(await singer!.evaluate(() => window.voice.isHearing())).toBe(false)
  for (const page of [singer, former, audience, next]) {
    await page!.evaluate(() => window.voice.leave())
    await page!.waitForFunction(() => window.voice.leftovers() === 0)
  }
})

test('the voice is restored after a lost network', async () => {
  const [singer, listener] = await meet('505', 1002, 1003)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
  await singer!.context().setOffline(true)
  peer.cutLinks()
  for (const page of [singer, listener]) await page!.evaluate(() => window.voice.cutLines())
  await hearsNothing(listener!)
  await singer!.context().setOffline(false)
  await hears(listener!)
})

test('the voice is restored after a short phone call', async () => {
  const [singer, listener] = await meet('505', 1002, 1003)
  await singer!.evaluate(() => window.voice.sit())
  await hears(listener!)
  await singer!.evaluate(() => window.voice.takeCall())
  await hearsNothing(listener!)
  await singer!.evaluate(() => window.voice.endCall())
  await hears(listener!)
})

test('a voice connection is established even if the WebRTC answer gets lost', async () => {
  const [singer, listener] = await meet('505', 1002, 1003)
  peer.script('voice:505 "event":"answer"', { delay: 50 })
  await singer!.evaluate(() => window.voice.sit())
  await expect.poll(() => peer.requests('voice:505').some(({ body }) => body.includes('"event":"answer"'))).toBe(true)
  peer.cutLinks(1002)
  await hears(listener!)
})

test('a song plays in a loop with the voice, until the user mutes, leaves the seat or leaves the room', async () => {
  const [singer, listener] = await meet('505', 1002, 1003)
  const sitInSilence = async () => {
    await singer!.evaluate(() => window.voice.hum(1))
    await singer!.evaluate(() => window.voice.sit())
    await hears(listener!)
    await singer!.evaluate(() => window.voice.hum(0))
    await hearsNothing(listener!)
  }
  const status = () => singer!.evaluate(() => window.voice.playStatus.state)
  await sitInSilence()
  const end = singer!.evaluate(
    () =>
      new Promise((again) => {
        window.voice.playStatus.listen((next, former) => next === 'playing' && former === 'playing' && again(next))
        void window.voice.playSong()
      }),
  )
  await hears(listener!)
  expect(await end).toBe('playing')
  await singer!.evaluate(() => window.voice.setSongVolume(0))
  await listener!.waitForFunction(() => Date.now() - window.voice.heard.last > 1500) // longer than the song
  await singer!.evaluate(() => window.voice.setSongVolume(100))
  await hears(listener!)
  await singer!.evaluate(() => window.voice.mute())
  await hearsNothing(listener!)
  expect(await status()).toBe('paused')
  await singer!.evaluate(() => window.voice.unmute())
  await singer!.evaluate(() => window.voice.resume())
  await hears(listener!)
  await singer!.evaluate(() => window.voice.stand())
  await hearsNothing(listener!)
  expect(await status()).toBe('paused')
  await sitInSilence()
  await singer!.evaluate(() => window.voice.resume())
  await hears(listener!)
  await singer!.evaluate(() => window.voice.leave())
  await hearsNothing(listener!)
  expect(await status()).toBe('stopped')
})
