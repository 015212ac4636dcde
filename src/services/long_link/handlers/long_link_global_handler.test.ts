// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { longLinkGlobalHandlerProvider } from './long_link_global_handler'
import { longLinkGlobalUserHandlerProvider } from './long_link_global_user_handler'

afterEach(() => {
  for (const { end } of overlay.state.dialogs) end()
  StateObject.reset()
  vi.useRealTimers()
})

test('banners are shown one at a time, and pause for 5 seconds when the user enters a room', async () => {
  const handler = longLinkGlobalHandlerProvider()
  handler.listen()
  await vi.waitFor(() => expect(handler.state).toBe(true), 4000)
  vi.useFakeTimers()
  const shown = () => overlay.state.dialogs.map(({ content }) => content)
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  for (const banner of ['one', 'two', 'three']) handler.addBarrage(() => banner)
  await pass(0)
  expect(shown()).toEqual(['one'])
  overlay.state.dialogs[0]!.end()
  await pass(0)
  expect(shown()).toEqual(['two'])
  handler.stopPlay()
  overlay.state.dialogs[0]!.end()
  await pass(4999)
  expect(shown()).toEqual([])
  await pass(1)
  expect(shown()).toEqual(['three'])
})

test('when more than 30 banners are waiting, the oldest ones are dropped', async () => {
  const handler = longLinkGlobalHandlerProvider()
  handler.listen()
  await vi.waitFor(() => expect(handler.state).toBe(true), 4000)
  vi.useFakeTimers()
  for (let i = 1; i <= 40; i++) handler.addBarrage(() => `${i}`)
  const seen: unknown[] = []
  for (let i = 0; i < 40; i++) {
    await vi.advanceTimersByTimeAsync(0)
    const [banner] = overlay.state.dialogs
    if (banner) seen.push(banner.content)
    banner?.end()
  }
  expect([seen.length, seen[0], seen.at(-1)]).toEqual([30, '11', '40'])
})

test('a banned user is signed out and reads the reason, and no banner covers that dialog', async () => {
  const handler = longLinkGlobalUserHandlerProvider()
  handler.listen()
  await vi.waitFor(() => expect(handler.state).toBe(true))
  longLinkGlobalHandlerProvider().listen()
  for (const banner of ['one', 'two']) longLinkGlobalHandlerProvider().addBarrage(() => banner)
  await vi.waitFor(() => expect(overlay.state.dialogs).toHaveLength(1))
  const ban = { isBlack: true, blackSTime: 1_700_000_000, blackETime: 1_800_000_000, blackType: 2, blackRemark: 'Spam' }
  peer.push('global:1001', 'UserBlackListEvent', { ...ban, uid: 1001 })
  await vi.waitFor(() => expect(authenticationUIDProvider().value).toBe(0))
  expect(overlay.state.dialogs).toMatchObject([{ label: 'This device was banned', permanent: true }])
  await vi.waitFor(() => expect(peer.listeners('global:1001')).toEqual([]))
})
