// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { PositionError, position } from '#/platform/position'
import { peer } from '#/testing/test_peer'
import { wait } from '#/utils/wait'
import { places } from '#/widgets/map/places'
import { dynamicPublicControllerProvider } from './dynamic_public_controller'
import { postPlaceProvider } from './post_place'

// The spies replace methods of the shared objects `position` and `places`, so they would otherwise
// carry over into the next test.
afterEach(() => void vi.restoreAllMocks())

const here = { latitude: 24.7, longitude: 46.7 }
const there = { place: { latitude: 25, longitude: 55 }, address: 'Dubai Marina' }

// The position arrives after 10 ms and the name of the town after another 10 ms. So 5 ms falls
// into the wait for the position, and 15 ms into the wait for the town.
test.each([5, 15])(
  'a place that the user chooses after %i ms is not replaced by the position of the phone',
  async (moment) => {
    vi.useFakeTimers()
    vi.spyOn(position, 'current').mockImplementation(() => wait(10).then(() => here))
    vi.spyOn(places, 'townAt').mockImplementation(() => wait(10).then(() => 'Riyadh'))
    const place = postPlaceProvider()
    place.listen()
    await vi.advanceTimersByTimeAsync(moment)
    place.choose(there)
    // Lets both pending answers arrive, so a late one would have overwritten the choice by now.
    await vi.advanceTimersByTimeAsync(100)
    expect(place.state).toEqual(there)
    vi.useRealTimers()
  },
)

test('without the permission for the position, a post is published without a place', async () => {
  vi.spyOn(position, 'current').mockRejectedValue(new PositionError('Location permissions are denied'))
  const asked = vi.spyOn(places, 'townAt')
  const place = postPlaceProvider()
  place.listen()
  // Gives the rejected position request a turn to be handled before the state is checked.
  await Promise.resolve()
  expect(place.state).toEqual({ address: '' })
  expect(asked).not.toHaveBeenCalled()
})

const post = { ...here, material: `${peer.origin}/uploads/1.jpg`, address: 'Riyadh', type: 1 }

// Posts and replies go to different paths, but have to send the same status and targets.
test.each([
  ['a new post', 0, '/invitation/send'],
  ['a reply', 2, '/invitation/comment'],
])('%s with status 0 is only visible to its author and the users whom it mentions', async (_, invitationId, path) => {
  const controller = dynamicPublicControllerProvider()
  controller.listen()
  controller.switchStatus()
  await controller.addFriend(1003)
  await controller.addFriend(1002)
  // Adding 1003 a second time must neither repeat nor move it, hence the expected targets
  // '1003,1002'.
  await controller.addFriend(1003)
  const { status, friends } = controller.state
  const targets = friends.map(({ uid }) => uid)
  expect(await controller.dynamicPublic({ ...post, status, targets }, invitationId)).toBe(true)
  const [sent] = peer.requests(path).map(({ body }) => JSON.parse(body))
  expect(sent).toMatchObject({ status: 0, targets: '1003,1002', material: post.material })

  // Asks the test server as the given user for the posts of user 1001 with status 0, and looks for
  // this post by its material.
  const seenBy = async (uid: number) => {
    const { list } = await peer.as<{ list: { material: string }[] }>(uid, 'GET /invitation/getList', {
      ...{ pageNum: 1, pageSize: 20, targetUid: 1001, status: 0 },
    })
    return list.some(({ material }) => material === post.material)
  }
  // 1004 was not mentioned, so the list must not contain the post for that user.
  expect([await seenBy(1002), await seenBy(1003), await seenBy(1004)]).toEqual([true, true, false])
})

// A refusal rejects with the message of the server, while a lost reply resolves to true.
test('a post counts as published if only the response was lost, and not if the server refused it', async () => {
  const controller = dynamicPublicControllerProvider()
  controller.listen()
  const sent = { ...post, status: 1, targets: [] }
  peer.script('/invitation/send', { code: 1000, message: 'Be kind' })
  await expect(controller.dynamicPublic(sent, 0)).rejects.toThrow('Be kind')
  peer.script('/invitation/send', { lose: 'reply' })
  expect(await controller.dynamicPublic(sent, 0)).toBe(true)
  // Two calls made two requests, so the post with the lost reply was not sent again, which could
  // have published it twice.
  expect(peer.requests('/invitation/send')).toHaveLength(2)
})
