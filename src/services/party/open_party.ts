import type { GamePartyModel } from '#/model/home/game_party'
import { router } from '#/router/app_router'
import { GamePartyDetialPageRoute } from '#/router/routes'
import { act, ask } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { latestPartyUpdate, loadParty } from '#/services/party/party_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'

export const askParty = (partyId: number) => ask(loadParty(partyId))

/** Loads a party and opens its page. If loading fails, nothing opens, and a toast explains the failure. */
export async function showParty({ partyId }: GamePartyModel): Promise<void> {
  if (await askParty(partyId)) void router.push(GamePartyDetialPageRoute({ partyId }))
}

/**
 * Loads a party. Then enters its room if the party is running, or opens the page about it if not. If loading fails,
 * nothing opens, and a toast explains the failure.
 */
export async function openParty({ partyId }: GamePartyModel): Promise<void> {
  const now = await askParty(partyId)
  if (now?.isLive) joinParty(now)
  else if (now) void router.push(GamePartyDetialPageRoute({ partyId }))
}

export const joinParty = ({ roomId, uid: fromUid }: GamePartyModel) =>
  void roomManagerProvider().tryEnterRoom(roomId, { fromUid })

/**
 * Sets a reminder for a party. If the user has one already, removes it after a confirmation. Returns whether that was
 * done.
 */
export async function remindOfParty({ partyId, isSubscribe }: GamePartyModel): Promise<boolean> {
  const isSure =
    !isSubscribe || (await VomoGeneralDialog.ask({ headline: tr('Sure to cancel reminder of this party?') }))
  if (!isSure) return false
  return act(`remind ${partyId}`, [partyId, isSubscribe ? 2 : 1], async (...change) => {
    const party = await HomeApi.partySubscribe(...change)
    if (party) latestPartyUpdate.state = party
    return party
  })
}
