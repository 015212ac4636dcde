// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type AttributionListener, attribution } from '#/platform/attribution'
import { router } from '#/router/app_router'
import { authenticationTokenProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { LinkHandle } from '#/utils/links/link_handle'
import { SpUtil } from '#/utils/sp_util'
import { vomoAppFlyerManagerProvider } from './vomo_app_flyer_manager'

let campaign: AttributionListener
const opened: string[] = []
const signIn = () => {
  authenticationUIDProvider().value = 1001
  authenticationTokenProvider().value = 'token'
}
const saved = () => SpUtil.getString('deep_link_content', 'nothing')
const link = (deep_link_value: string, deep_link_sub1?: string) => ({
  deep_link_value,
  ...(deep_link_sub1 && { deep_link_sub1 }),
})

beforeEach(async () => {
  localStorage.clear()
  opened.length = 0
  vi.spyOn(LinkHandle, 'openUrlFromProvider').mockImplementation((link) => void opened.push(link))
  vi.spyOn(GameBrowserPage, 'showGameBrowser').mockImplementation((link) => void opened.push('a game', link))
  vi.spyOn(attribution, 'start').mockImplementation(async (_, listener) => {
    campaign = listener
    return 'install 1'
  })
  vomoAppFlyerManagerProvider()
  await vi.waitFor(async () => expect(await SpUtil.getString('appsflyerUID', '')).toBe('install 1'))
})
afterEach(() => {
  vi.useRealTimers()
  StateObject.reset()
  vi.restoreAllMocks()
})

test('an invitation code is saved for a new user to register with, and ignored after the sign-in', async () => {
  router.go('/login')
  campaign.onConversion(link('vomo://x/invitationCode?value=AB12'))
  await vi.waitFor(async () => expect(await SpUtil.getString('invitation_code', '')).toBe('AB12'))
  expect(JSON.parse(await saved())).toEqual({
    ...link('vomo://x/invitationCode?value=AB12'),
    appsflyerUID: 'install 1',
  })
  expect(await SpUtil.getBool('first_log_deep_link', true)).toBe(false)

  await SpUtil.removeKey('invitation_code')
  signIn()
  await vomoAppFlyerManagerProvider().doActionAtMainPage()
  expect([await saved(), await SpUtil.getString('invitation_code', 'none'), opened]).toEqual(['', 'none', []])
})

test.each([
  ['vomo:///main/me-vip', 'vomo:///main/me-vip'],
  ['vomo://x/h5?value=https%3A%2F%2Fa.example%2F%3Fb%3D1', 'https://a.example/?b=1'],
  ['vomo://x/game?value=https%3A%2F%2Fa.example%2F', 'a game', 'https://a.example/'],
  ['https://a.example'],
  ['%%%'],
])('the link %s is handled once, when the main page opens', async (value, ...led) => {
  signIn()
  router.go('/login')
  campaign.onDeepLink(link(value))
  await vi.waitFor(async () => expect(await saved()).toContain('deep_link_value'))
  expect(opened).toEqual([])
  await vomoAppFlyerManagerProvider().doActionAtMainPage()
  await vomoAppFlyerManagerProvider().doActionAtMainPage()
  expect(opened).toEqual(led)
})

test('the second link of a campaign opens after its delay; an invalid one is ignored', async () => {
  vi.useFakeTimers()
  signIn()
  router.go('/main')
  const manager = vomoAppFlyerManagerProvider()
  await manager.processingLinkResult(link('vomo:///main/faq', 'vomo://x/main/me-vip?delayedTime=3'))
  await manager.processingLinkResult(link('vomo:///main/rank', 'me-vip'))
  vi.advanceTimersByTime(2999)
  expect(opened).toEqual(['vomo:///main/faq', 'vomo:///main/rank'])
  vi.advanceTimersByTime(1)
  expect([opened.at(-1), await saved()]).toEqual(['vomo://x/main/me-vip?delayedTime=3', ''])
})
