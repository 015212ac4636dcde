// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { remindOfParty } from '#/services/party/open_party'
import { peer } from '#/testing/test_peer'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { roomPartyListProvider } from './room_party_list'

test('setting a reminder needs no confirmation, and removing it does', async () => {
  const party = { picUrl: '', topic: 'Song contest', description: '', duration: 60, tagIdList: ['1'] }
  // Another user creates the party, and it begins an hour from now (3,600,000 ms), so it is
  // upcoming.
  await peer.as(1002, 'POST /api/room/party/create', { ...party, beginTime: Date.now() + 3_600_000 })
  const list = roomPartyListProvider('501', false)
  list.listen()
  await list.future
  // Reads the party from the list at each call. A party kept from before the first call would
  // still say that no reminder is set.
  const remind = () => remindOfParty(list.items[0]!)
  // The first answer is a refusal, so the second call below must leave the reminder in place.
  const ask = vi.spyOn(VomoGeneralDialog, 'ask').mockResolvedValue(false)
  await remind()
  expect(list.items).toMatchObject([{ topic: 'Song contest', isSubscribe: true, subscribeNum: 1 }])
  expect(ask).not.toHaveBeenCalled()
  await remind()
  expect(list.items).toMatchObject([{ isSubscribe: true }])
  ask.mockResolvedValue(true)
  await remind()
  expect(list.items).toMatchObject([{ isSubscribe: false, subscribeNum: 0 }])
})
