// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { follow } from '#/services/state_manager/people/follow'
import { peer } from '#/testing/test_peer'
import { vomoMeFollowerDataListProvider } from './vomo_me_follower_data_list'

const everybody = Array.from({ length: 23 }, (_, i) => 1002 + i)

test('after unfollowing a user in the middle of the list, all others are still listed exactly once', async () => {
  for (const targetUid of everybody)
    await peer.as(1001, 'POST /api/user/follow/following', { targetUid, isFollowing: true })
  const list = vomoMeFollowerDataListProvider(true)
  list.listen()
  await list.future
  expect(list.items).toHaveLength(20)
  await follow(1005, false)
  while (list.value?.next) await list.more()
  expect(list.items.map(({ uid }) => uid).sort()).toEqual(everybody.filter((uid) => uid !== 1005))
})

test('unfollowing a user updates the list of followers and their profile, but not the counts', async () => {
  const followers = vomoMeFollowerDataListProvider(false)
  const home = pageHomeViewModelProvider(1002)
  for (const state of [followers, home]) state.listen()
  await Promise.all([followers.future, home.future])
  const { followerNum } = home.value!
  await follow(1002, false)
  expect(followers.items.find(({ uid }) => uid === 1002)?.followRelation).toBe('FOLLOW_FOLLOWERS')
  expect(home.value).toMatchObject({ followerNum, userBaseInfo: { followRelation: 'FOLLOW_FOLLOWERS' } })
})
