// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { MeModel } from '#/model/me/me_model'
import { FunctionResourceModel } from '#/model/room/function_resource'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { ConfigApi } from '#/services/api/config_api'
import { account } from '#/services/api/user/account'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tabIndexProvider } from '#/services/state_manager/tab_index'
import { StateObject } from '#/state/state_object'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { LinkHandle } from './link_handle'

const ways = ['go', 'push', 'replace'] as const
/** Result of the last link: the router's method and location, or the arguments for entering a room. */
let opened: unknown[]

beforeEach(() => {
  router.go('/main')
  opened = []
  for (const way of ways) vi.spyOn(router, way).mockImplementation((to: unknown) => void opened.push(way, to) as never)
  vi.spyOn(roomManagerProvider(), 'tryEnterRoom').mockImplementation(async (...visit) => void opened.push(...visit))
})
afterEach(() => {
  overlay.dismissAll({ force: true })
  StateObject.reset()
  vi.restoreAllMocks()
})

const visit = { fromUid: 7, gameURL: '', isShowInviteTips: true }
test.each([
  ['vomo://x/main?tab=2', 'go', '/main'],
  ['vomo://x/main/voice-room?roomId=88&uid=7', '88', visit],
  ['vomo://x/main/voice-room?roomId=88&uid=7&showInviteTips=0', '88', { ...visit, isShowInviteTips: false }],
  ['vomo:///main/daily-reward', 'go', '/main/daily-reward'],
  ['vomo:///main/setting/me-set-account-security', 'push', '/main/setting/me-set-account-security'],
  ['vomo:///main/me-vip?init-index=2', 'push', '/main/me-vip'],
  ['vomo:///main/setting/me-set-about', 'push', '/main/setting/me-set-about'],
  ['vomo://x/main/send_prop3', 'push', '/main/me-backpack?initial-index=2'],
  ['vomo://x/main/send_prop1', 'push', '/main/me-backpack'],
  ['vomo:///main/me-badge?initial-index=1', 'push', '/main/me-badge?initial-index=1'],
  ['https://a.example/p', 'push', '/main/app-web?url=https%3A%2F%2Fa.example%2Fp%3Flanguage%3Den'],
  ['http://a.example/?a=1', 'push', '/main/app-web?url=http%3A%2F%2Fa.example%2F%3Fa%3D1%26language%3Den'],
])('%s opens its page or room', (link, ...where) => {
  LinkHandle.openUrl(link)
  expect(opened).toEqual(where)
})

test.each([
  '',
  'main/me-vip',
  'javascript:alert(1)',
  'file:///etc/hosts',
  'intent://x/main/me-vip',
  'vomo://x',
  'vomo:///main/nowhere',
  'vomo:///main/setting/language',
  'vomo:///main/voice-room',
  'vomo:///main/voice-room?roomId=88&uid=me',
  'vomo:///main/send_prop',
  'vomo:///main/transfer-result?target-u-i-d=7&is-golden-ticket=true&amount=9&operating-time=2024-05-01&remark',
  'vomo:///main',
  'vomo:///x/enter-code?area-code=966&phone=5&purpose=register&get-s-m-s-type=sms&country-i-s-o-code=SA&bind=true',
  'vomo:///login/perfect-info?country-i-s-o-code=SA',
  'vomo:///main/transfer?target-u-i-d=7',
  'vomo:///main/transfer-result?target-u-i-d=7&is-golden-ticket=false&amount=5&operating-time=2026-01-01&remark=',
  'vomo:///main/new-dynamic-public?type=1&invitation-id=0&file-url=https%3A%2F%2Fa.example%2Fa.webp',
  'vomo:///main/message-system-chat?target-u-i-d=7&show-name=Vomo',
  'vomo:///main/single-image-preview?image-url=https%3A%2F%2Fa.example%2Fa.webp',
  'vomo:///main/debug',
])('the link "%s" does nothing', (link) => {
  vi.spyOn(globalThis, 'queueMicrotask').mockReturnValue() // errors are only reported
  LinkHandle.openUrl(link)
  LinkHandle.openUrlFromProvider(link)
  expect([opened, tabIndexProvider().state, overlay.isShowing()]).toEqual([[], 0, false])
})

test.each([
  [[{ type: 7, list: [{ position: 16 }] }], ['push', '/main/game_square']],
  [[], []],
])('if the server offers %j, a link to the game square opens %j', async (offered, wanted) => {
  const ask = vi
    .spyOn(ConfigApi, 'getFunctionList2')
    .mockResolvedValue(offered.map((entry) => FunctionResourceModel.fromJson(entry)))
  LinkHandle.openUrl('vomo:///main/game_square')
  await vi.waitFor(() => expect(ask).toHaveBeenCalled(), 4000) // the code of the home page has to load first
  await new Promise((resolve) => setTimeout(resolve))
  expect(opened).toEqual(wanted)
})

test('a link from a push replaces its page if that is on the screen, a tapped one opens it again', () => {
  vi.spyOn(router, 'currentRoutePath', 'get').mockReturnValue('me-vip')
  LinkHandle.openUrlFromProvider('vomo:///main/me-vip')
  LinkHandle.openUrlFromProvider('vomo:///main/me-badge')
  LinkHandle.openUrl('vomo:///main/me-vip')
  expect(opened).toEqual(['replace', '/main/me-vip', 'push', '/main/me-badge', 'push', '/main/me-vip'])
})

test('the web pages for support and for invitations get their parameters', () => {
  LinkHandle.openCustomerService()
  LinkHandle.shareInvite('square')
  const addresses = opened
    .filter((to) => to !== 'push')
    .map((to) => new URLSearchParams(`${to}`.split('?')[1]).get('url'))
  expect(addresses.map((address) => address?.replace(/^.*h5/, ''))).toEqual([
    '/custom-service/index.html?isAllPage=1&webviewinfo=%7B%22useInappPage%22%3A1%7D&language=en',
    '/agent/invite.html?from=square&uid=0&webviewinfo=%7B%22hideAppBar%22%3A1%7D&language=en',
  ])
})

test('a link starts a game in the user’s own room only after the user has agreed', async () => {
  const enter = vi.spyOn(LinkHandle, 'enterOwnRoom').mockResolvedValue()
  const ask = vi.spyOn(VomoGeneralDialog, 'ask').mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  for (const query of ['openBigWin=1', 'openTreasure=1', 'openBigWin=0'])
    LinkHandle.openUrl(`vomo:///main/show_game_play?${query}`)
  await vi.waitFor(() => expect(enter).toHaveBeenCalledTimes(2))
  expect(ask).toHaveBeenCalledTimes(2)
  expect(enter.mock.calls.flat()).toContainEqual({ isNeedOpenBigWin: false, isNeedOpenTreasure: true })

  LinkHandle.openUrlFromProvider('vomo:///main/show_game_play?openTreasure=1') // a link from another user
  await vi.waitFor(() => expect(enter).toHaveBeenCalledTimes(3))
  expect(ask).toHaveBeenCalledTimes(2)
  expect(enter).toHaveBeenLastCalledWith({ isNeedOpenBigWin: false, isNeedOpenTreasure: false })
})

test('a user without a room can create one, once the server has said that they have none', async () => {
  vi.spyOn(account, 'getMyUserInfo').mockImplementation(async () => ({ userBaseInfo: { uid: 1 } }) as MeModel)
  const entering = LinkHandle.enterOwnRoom()
  expect(overlay.isShowing('home_create_room')).toBe(false)
  await entering
  expect(overlay.isShowing('home_create_room')).toBe(true)
})
