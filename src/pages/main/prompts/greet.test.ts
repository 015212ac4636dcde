// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { greet } from './greet'

const FORCED = 0
const OPTIONAL = 1
const pack = { id: 1, deleteFlag: 0, resourceVOList: [] }

beforeEach(async () => {
  await authenticationUIDProvider().future
  router.go('/main')
})
afterEach(() => overlay.dismissAll({ force: true }))

/** What has shown at the end: the newest dialog by its tag, or the update. */
async function start({ updateType = OPTIONAL, isNewUser = false }) {
  peer.script('/api/app/version/get', { data: { needUpdate: true, updateType } }, 2)
  peer.script('/api/reward/pack/get', { data: pack })
  await greet(isNewUser)
  const shown = overlay.state.dialogs.map(({ tag }) => tag ?? 'update')
  overlay.dismissAll({ force: true })
  return shown
}

test('a new version waits for the check-in at the first start of a day', async () => {
  expect([await start({}), await start({})]).toEqual([[], ['update']])
})

test('who has checked in hears of it at once', async () => {
  await peer.as(1001, 'POST /api/mission/sign')
  expect(await start({})).toEqual(['update'])
})

test('a new user gets his present', async () => {
  expect(await start({ isNewUser: true })).toEqual(['VomoUserGiftPackageAlter'])
})

test('a present that got lost on its way comes later', async () => {
  peer.script('/api/reward/pack/get', { status: 503 }, 3)
  const shown = start({ isNewUser: true })
  await vi.waitFor(() => expect(peer.requests('/api/reward/pack/get')).toHaveLength(3), 3000)
  await new Promise((resolve) => setTimeout(resolve, 50))
  dispatchEvent(new Event('online'))
  expect(await shown).toEqual(['VomoUserGiftPackageAlter'])
})

test('nothing comes beside an update that has to be installed', async () => {
  expect(await start({ updateType: FORCED, isNewUser: true })).toEqual(['update'])
  expect(peer.requests('/api/reward/pack/get')).toEqual([])
})
