// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { HomeApi } from '#/services/api/home_api'
import { loadParty } from '#/services/party/party_list'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { gamePartyDetialProvider } from './game_party_detial'
import { gamePartyListProvider, PartyKind } from './game_party_list'
import { editingParty, type PartyPlan, planOf } from './plan_party'
import { toggleTag } from './vomo_select_tap_alter'

afterEach(() => {
  StateObject.reset()
  vi.restoreAllMocks()
})

const beginTime = (Math.floor(Date.now() / 3_600_000) + 5) * 3_600_000
const plan: PartyPlan = { cover: 'a.webp', topic: 'Quiz', description: 'Come!', beginTime, duration: 60, tags: [] }
const own = async () => (await HomeApi.partyGameList(PartyKind.created, 1)).filter(({ topic }) => topic === 'Quiz')

test('a party whose response got lost exists only once after a retry, with the latest changes', async () => {
  myUserInfoProvider().listen()
  await myUserInfoProvider().future
  peer.script('/api/room/party/create', { lose: 'reply' })
  peer.script('/api/room/party/getPartyListByRoomId', {})
  peer.script('/api/room/party/getPartyListByRoomId', { status: 503 }, 3) // the search for the created party fails, too
  expect(await editingParty(plan)).toBe(false)
  expect(await editingParty({ ...plan, duration: 90 })).toBe(true)
  const parties = await own()
  expect(parties).toMatchObject([{ duration: 90 }])
  expect(parties[0]?.beginsAt).toBe(beginTime)
})

test('open lists show the changes of a party, and remove it when it is cancelled', async () => {
  await HomeApi.partyCreate({ ...plan, picUrl: 'a.webp', tagIds: [] })
  const list = gamePartyListProvider(PartyKind.new)
  list.listen()
  await list.future
  const [party] = await own()
  const shown = () => list.items.find(({ partyId }) => partyId === party?.partyId)
  expect(await editingParty({ ...plan, topic: 'Big quiz' }, party?.partyId)).toBe(true)
  expect(shown()?.topic).toBe('Big quiz')
  const detail = gamePartyDetialProvider(party!.partyId)
  detail.listen()
  await detail.cancle()
  await expect.poll(shown).toBeUndefined()
})

test.each(['its page', 'no page'])(
  'a party that begins moves from the upcoming to the running parties, with %s open',
  async (where) => {
    vi.spyOn(Math, 'random').mockReturnValue(0)
    const [now, next] = [gamePartyListProvider(PartyKind.now), gamePartyListProvider(PartyKind.new)]
    for (const list of [now, next]) list.listen()
    const [party] = (await next.future).items
    await now.future
    const { partyId } = party!
    const isIn = (list: typeof now) => list.items.some((item) => item.partyId === partyId)
    const data = { ...party, beginTime: new Date(Date.now() + 50).toISOString() }
    peer.script('/api/room/party/detail', { data })
    peer.script('/api/room/party/detail', { data: { ...data, status: 1 } }, 3)
    peer.script('/api/room/party/list', { data: [{ ...data, status: 1 }] }, 9)
    const detail = where === 'its page' ? gamePartyDetialProvider(partyId) : undefined
    detail?.listen()
    expect([(await (detail?.future ?? loadParty(partyId)))?.isUpcoming, isIn(now), isIn(next)]).toEqual([
      true,
      false,
      true,
    ])
    await expect.poll(() => [isIn(now), isIn(next)], { timeout: 3000 }).toEqual([true, false])
    expect(detail?.value?.isLive).toBe(detail && true)
  },
)

test('a third tag replaces the oldest one', async () => {
  const [a, b, c] = await HomeApi.partyGameTagList()
  const tap = (...tags: (typeof a)[]) => tags.reduce<PartyPlan['tags']>((chosen, tag) => toggleTag(chosen, tag!), [])
  expect(tap(a, b, c)).toEqual([b, c])
  expect(tap(a, b, a)).toEqual([b])
})

test('a party can’t be edited if one of its tags is invalid', async () => {
  const party = (await HomeApi.partyGameList(PartyKind.new, 1)).find(({ partyTags }) => partyTags.length)!
  expect(planOf(party)).toMatchObject({ beginTime: party.beginsAt, tags: party.partyTags })
  peer.script('/api/room/party/detail', { data: { ...party, partyTags: [...party.partyTags, { id: 9 }] } })
  const stored = await gamePartyDetialProvider(party.partyId).future
  expect([stored?.partyTags, stored && planOf(stored)]).toEqual([party.partyTags, null])
})
