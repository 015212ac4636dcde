import type { GamePartyModel, GamePartyTagModel } from '#/model/home/game_party'
import { isComplete } from '#/model/record'
import { act } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { loadParty } from '#/services/party/party_list'
import { createOrUpdate } from '#/services/send_once'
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
  const isDone = await (partyId ? HomeApi.editParty(partyId, party) : create(party))
  if (isDone)
    await (partyId ? loadParty(partyId).catch(() => {}) : gamePartyListProvider.existing(PartyKind.new)?.refresh())
  return !!isDone
}

/** Creates a party. A second attempt with the same topic and time changes the party of the first one. */
const create = (party: Party) =>
  createOrUpdate(
    ['party', party.topic, party.beginTime],
    async () => {
      const { userBaseInfo } = await myUserInfoProvider().ensureLoaded()
      const planned = await RoomApi.getRoomPartyList(userBaseInfo.roomId ?? '', false, 1)
      return planned.find(({ topic, beginsAt }) => topic === party.topic && beginsAt === party.beginTime)
    },
    () => HomeApi.partyCreate(party),
    ({ partyId }) => HomeApi.editParty(partyId, party),
  )
