// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { HomeApi } from '#/services/api/home_api'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { peer } from '#/testing/test_peer'
import { translation } from '#/utils/translate'
import { partyCountryDataLiProvider } from './party_country_data_li'
import { partyListProvider } from './party_list'

test('an invalid room is left out, and the list still loads its next page', async () => {
  const [first, ...others] = (await HomeApi.homeRecommendList(1, null, [])).map((room) => room.toJSON())
  peer.script('/api/home/room/recommend', { data: [{ ...first, title: null }, ...others] })
  const rooms = partyListProvider(null)
  rooms.listen()
  await rooms.future
  await rooms.more()
  expect(rooms.items.filter(({ isGameSquare }) => !isGameSquare)).toHaveLength(23)
})

test('the list is reloaded if the user returns after an hour, but not after a minute', async () => {
  const rooms = partyListProvider(null)
  rooms.listen()
  await rooms.future
  const asked = () => peer.requests('/api/home/room/recommend').length
  const stayAway = async (minutes: number) => {
    lifecycleStateProvider().state = 'paused'
    vi.setSystemTime(Date.now() + minutes * 60_000)
    lifecycleStateProvider().state = 'resumed'
    await rooms.future
    return asked()
  }
  vi.useFakeTimers({ toFake: ['Date'] })
  expect([await stayAway(1), await stayAway(60)]).toEqual([1, 2])
  vi.useRealTimers()
})

test('the names of the countries follow the language', async () => {
  const countries = partyCountryDataLiProvider()
  countries.listen()
  await countries.future
  translation.state = { language: 'tr', texts: {} }
  await vi.waitFor(() => expect(countries.value?.[0]?.name).toBe('Suudi Arabistan'))
})
