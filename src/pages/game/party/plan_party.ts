import type { GamePartyModel, GamePartyTagModel } from '#/model/home/game_party'
import { isComplete } from '#/model/record'
import { act, confirmOutcome } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { loadParty } from '#/services/party/party_list'
import { sendOnce } from '#/services/payment/pay'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { uploadPicture } from '#/widgets/pictures/picture_picker'
import { gamePartyListProvider, PartyKind } from './game_party_list'

export interface PartyPlan {
  /** A newly chosen picture, or the URL of the current one. Empty if there is none. */
  cover: File | string
  topic: string
  description: string
  /** Start of the party, in milliseconds since 1970. */
  beginTime: number
  /** Length of the party in minutes. */
  duration: number
  tags: readonly GamePartyTagModel[]
}

/**
 * Returns the form's values for an existing party. Returns null if one of its tags is invalid, because saving the
 * others would delete it.
 */
export function planOf(party: GamePartyModel): PartyPlan | null {
  const { picUrl: cover, topic, description, beginsAt: beginTime, duration, partyTags: tags } = party
  if (!isComplete(tags)) return null
  return { cover, topic: topic ?? '', description: description ?? '', beginTime, duration, tags }
}

/**
 * Creates a party, or changes it if `partyId` is given. Tells the user the result. After success, calls `close` to
 * close the form, and returns true.
 */
export async function editingParty(
  { cover, tags, ...plan }: PartyPlan,
  partyId?: number,
  close?: () => void,
): Promise<boolean> {
  const picUrl = typeof cover === 'string' ? cover : (await uploadPicture(cover, 'game_party_cover_upload'))?.path
  if (!picUrl) return false
  const party = { ...plan, picUrl, tagIds: tags.map(({ id }) => id) }
  const done = partyId ? tr('Party edit success') : tr('Party Creation Success')
  return act(`party ${partyId}`, [party, partyId], store, { done, close })
}

type Party = Parameters<typeof HomeApi.partyCreate>[0]

/** Saves a party, then reloads it for the page behind the form. Returns whether the party was saved. */
async function store(party: Party, partyId?: number): Promise<boolean> {
  const isDone = await (partyId ? HomeApi.editParty(partyId, party) : createOnce(party))
  if (isDone)
    await (partyId ? loadParty(partyId).catch(() => {}) : gamePartyListProvider.existing(PartyKind.new)?.refresh())
  return isDone
}

/** Creates a party. If an earlier attempt has created it although the response got lost, changes it. */
async function createOnce(party: Party): Promise<boolean> {
  /** Returns undefined if the party doesn't exist. */
  const change = async () => {
    const { userBaseInfo } = await myUserInfoProvider().ensureLoaded()
    const planned = await RoomApi.getRoomPartyList(userBaseInfo.roomId ?? '', false, 1)
    const made = planned.find(({ topic, beginsAt }) => topic === party.topic && beginsAt === party.beginTime)
    return made && HomeApi.editParty(made.partyId, party)
  }
  const create = () => confirmOutcome(HomeApi.partyCreate(party), async () => (await change()) ?? false)
  return (await change()) ?? !!(await sendOnce(['party', party.topic, party.beginTime], create))
}
