// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { showStartPrompts } from './start_prompts'

const FORCED = 0
const OPTIONAL = 1
const pack = { id: 1, deleteFlag: 0, resourceVOList: [] }

beforeEach(async () => {
  await authenticationUIDProvider().future
  router.go('/main')
})
afterEach(() => overlay.dismissAll({ force: true }))

/**
 * Returns the tags of the dialogs that open after the start. The dialog about an update has no tag and counts as
 * "update".
 */
async function start({ updateType = OPTIONAL, isNewUser = false }) {
  peer.script('/api/app/version/get', { data: { needUpdate: true, updateType } }, 2)
  peer.script('/api/reward/pack/get', { data: pack })
  await showStartPrompts(isNewUser)
  const shown = overlay.state.dialogs.map(({ tag }) => tag ?? 'update')
  overlay.dismissAll({ force: true })
  return shown
}

test('at the first start of a day, an optional update is not offered before the check-in', async () => {
  expect([await start({}), await start({})]).toEqual([[], ['update']])
})

test('a user who has checked in today is offered an optional update at the first start, too', async () => {
  await peer.as(1001, 'POST /api/mission/sign')
  expect(await start({})).toEqual(['update'])
})

test('a new user sees the welcome gifts', async () => {
  expect(await start({ isNewUser: true })).toEqual(['VomoUserGiftPackageAlter'])
})

test('welcome gifts that fail to load are shown after a retry', async () => {
  peer.script('/api/reward/pack/get', { status: 503 }, 3)
  const shown = start({ isNewUser: true })
  await vi.waitFor(() => expect(peer.requests('/api/reward/pack/get')).toHaveLength(3), 3000)
  await new Promise((resolve) => setTimeout(resolve, 50))
  dispatchEvent(new Event('online'))
  expect(await shown).toEqual(['VomoUserGiftPackageAlter'])
})

test('a forced update is shown alone', async () => {
  expect(await start({ updateType: FORCED, isNewUser: true })).toEqual(['update'])
  expect(peer.requests('/api/reward/pack/get')).toEqual([])
})
