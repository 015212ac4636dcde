// @vitest-environment jsdom
import { expect, test } from 'vitest'
import '#/testing/test_peer'
import { updateBlack } from '#/services/state_manager/people/block'
import { pinsOf } from './map/moment_pin'
import { momentsNearbyProvider } from './map/moments_nearby'

test('blocking a user on their profile removes their posts from the map', async () => {
  const nearby = momentsNearbyProvider(24.71, 46.68)
  nearby.listen()
  const isThere = (uid: number) => nearby.value!.some((moment) => moment.uid === uid)
  await nearby.future
  expect([isThere(1002), isThere(1003)]).toEqual([true, true])
  await updateBlack(1003, true)
  expect([isThere(1002), isThere(1003)]).toEqual([true, false])
})

test('only posts with a place are on the map', async () => {
  const [moment] = await momentsNearbyProvider(24.71, 46.68).future
  const pinsAt = (latitude: number | null, longitude: number | null) =>
    pinsOf([moment!.copyWith({ latitude, longitude })]).length
  expect([pinsAt(0, 46), pinsAt(0, 0), pinsAt(null, 46)]).toEqual([1, 0, 0])
})

test('on the map, newer posts cover older ones at the same place', async () => {
  const [moment] = await momentsNearbyProvider(24.71, 46.68).future
  const posts = [3, 1, 2].map((id) => moment!.copyWith({ id, createTime: `2026-03-0${id} 20:00:00` }))
  expect(pinsOf(posts).map(({ id }) => id)).toEqual([1, 2, 3]) // the last one is drawn on top
})
