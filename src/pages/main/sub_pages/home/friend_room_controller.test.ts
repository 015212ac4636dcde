import { afterEach, expect, test, vi } from 'vitest'
import type { FriendRoomModel } from '../../../../model/home/home_list_model'
import { homeLists } from '../../../../services/api/home/home_lists'
import { StateObject } from '../../../../state/state_object'
import { friendRoomControllerProvider } from './friend_room_controller'

vi.useFakeTimers()
afterEach(StateObject.reset)

test('rooms of friends that take long count as none, until they come', async () => {
  const rooms = [{} as FriendRoomModel]
  vi.spyOn(homeLists, 'friendPlayingList').mockReturnValue(
    new Promise((resolve) => setTimeout(() => resolve(rooms), 5000)),
  )
  const friends = friendRoomControllerProvider()
  friends.listen()
  await vi.advanceTimersByTimeAsync(999)
  expect(friends.value).toBeUndefined()
  await vi.advanceTimersByTimeAsync(1)
  expect(friends.value).toEqual([])
  await vi.advanceTimersByTimeAsync(4000)
  expect(friends.value).toBe(rooms)
})
