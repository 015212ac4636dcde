// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { wearBadgeListStateProvider } from './wear_badge_list_state'

beforeEach(() => peer.as(1001, 'POST /api/medal/wear', { medalIds: ['100', '102'] }))
afterEach(StateObject.reset)

test('the list to edit contains all badges that the user wears, even on a slow network', async () => {
  peer.script('/api/user/mine', { delay: 100 })
  peer.script('/api/medal/wearingNum', { delay: 100 })
  expect((await wearBadgeListStateProvider().worn()).map(({ id }) => id)).toEqual(['100', '102'])
})

test('the user can’t edit their badges while one of them is invalid', async () => {
  const data = await peer.as<{ userBaseInfo: { userWearMedalVOS: object[] } }>(1001, 'GET /api/user/mine')
  data.userBaseInfo.userWearMedalVOS[0] = { id: '100' }
  peer.script('/api/user/mine', { data })
  await expect(wearBadgeListStateProvider().worn()).rejects.toThrow('A worn badge is invalid')
})
