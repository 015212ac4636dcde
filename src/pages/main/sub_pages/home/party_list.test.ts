// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { HomeApi } from '#/services/api/home_api'
import { peer } from '#/services/api/with_peer'
import { partyListProvider } from './party_list'

test('a room that can’t be read ends no list', async () => {
  const [first, ...others] = (await HomeApi.homeRecommendList(1, null, [])).map((room) => room.toJSON())
  peer.script('/api/home/room/recommend', { data: [{ ...first, title: null }, ...others] })
  const rooms = partyListProvider(null)
  rooms.listen()
  await rooms.future
  await rooms.more()
  expect(rooms.items.filter(({ isGameSquare }) => !isGameSquare)).toHaveLength(23)
})
