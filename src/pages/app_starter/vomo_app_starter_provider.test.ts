// @vitest-environment jsdom
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Env, envProvider } from '#/config/env'
import { connectivity } from '#/platform/connectivity'
import { router } from '#/router/app_router'
import { LoginPageRoute, MainPageRoute } from '#/router/routes'
import { users } from '../../../peer/peer'
import { createToken } from '../../../peer/seal'
import { startPeer } from '../../../peer/server'
import '#/services/http/api_client'
import { partyListProvider } from '#/pages/main/sub_pages/home/party_list'
import { AppBanner } from '#/services/state_manager/app_banner'
import { StateObject } from '#/state/state_object'
import { appStarterProvider } from './vomo_app_starter_provider'

const peer = await startPeer()

beforeEach(() => {
  peer.reset()
  localStorage.clear()
  AppBanner.caches.clear()
  localStorage.setItem('vomo.last_login_uid', '1001')
  localStorage.setItem('vomo.protected.last_login_token', createToken(1001, 'login'))
  vi.spyOn(connectivity, 'listen').mockReturnValue(() => {})
  vi.spyOn(console, 'error').mockReturnValue()
  envProvider.override(
    class extends Env {
      override build() {
        return { ...super.build(), apiBaseUrl: `${peer.origin}/tesk` }
      }
    },
  )
  router.go('')
})
afterEach(() => {
  vi.useRealTimers()
  StateObject.reset()
  vi.restoreAllMocks()
})
afterAll(async () => {
  await Promise.all([MainPageRoute.load(), LoginPageRoute.load()]) // waits for code that the starter preloads
  await peer.stop()
})

const offer = (list: object[]) =>
  peer.script('/api/resource/banner "position":3', { data: { total: list.length, list } })
const setStatus = (userStatus: string) => Object.assign(users.get(1001)!, { userStatus })

test.each([
  ['the main page if there are no banners', '/main', () => offer([])],
  ['a banner if there is one', '/splash', () => offer([{ id: 1, pic: '/party.webp', routeType: 1 }])],
  [
    'the main page if the banners can’t be loaded',
    '/main',
    () => peer.script('/api/resource/banner "position":3', { code: 1 }),
  ],
  [
    'the profile form if the profile is incomplete',
    '/login/perfect-info',
    () => setStatus('USER_STATUS_NEED_COMPLETE'),
  ],
  ['the sign-in page if the account was deleted', '/login', () => setStatus('USER_STATUS_LOGOFF')],
  [
    'the sign-in page if the session has expired',
    '/login',
    () => peer.script('/api/client/init', { code: 8011, message: 'Signed in on another phone' }),
  ],
  ['the sign-in page if nobody has signed in before', '/login', () => localStorage.clear()],
])('the start opens %s', async (_, path, prepare) => {
  prepare()
  await appStarterProvider().future
  expect(router.fullPath).toBe(path)
})

test('the start waits at most 5 seconds for the banners', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  peer.script('/api/resource/banner "position":3', { delay: 1e9 })
  void appStarterProvider().future
  // Advances the fake clock again and again, since the other requests take real time.
  const isThere = () => vi.advanceTimersByTimeAsync(5000).then(() => expect(router.fullPath).toBe('/main'))
  await vi.waitFor(isThere, 10_000)
}, 15_000)

test('a failed start can be retried', async () => {
  for (const path of ['/api/client/init', '/api/home/room/recommend']) peer.script(path, { code: 1000 })
  const start = appStarterProvider()
  start.listen()
  await expect(start.future).rejects.toThrow()
  expect(router.fullPath).toBe('/app-starer')
  start.invalidate()
  await start.future
  expect(router.fullPath).toBe('/main')
  expect((await partyListProvider().future).items).not.toEqual([])
})
