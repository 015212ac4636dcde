import type { GamePartyModel } from '../../model/home/game_party'
import { overlay } from '../../overlay/overlay'
import { router } from '../../router/app_router'
import { GamePartyDetialPageRoute } from '../../router/routes'
import { HomeApi } from '../../services/api/home_api'
import { roomManagerProvider } from '../../services/room_manager/room_manager'
import { reportFailure } from '../../utils/report_failure'
import { tr } from '../../utils/translate'
import { VomoGeneralDialog } from '../vomo_general_dialog'

/** As the server knows it now. */
const latest = ({ partyId }: GamePartyModel) => overlay.loadingWhile(HomeApi.partyDetail(partyId))

/** Shows all about a party. */
export async function showParty(party: GamePartyModel): Promise<void> {
  const now = await latest(party)
  if (now) void router.push(GamePartyDetialPageRoute({ partyId: now.partyId }))
}

/** Takes the user to a party that runs by now, or shows all about it. */
export async function openParty(party: GamePartyModel): Promise<void> {
  const now = await latest(party)
  if (now?.isLive) joinParty(now)
  else if (now) void router.push(GamePartyDetialPageRoute({ partyId: now.partyId }))
}

export const joinParty = ({ roomId, uid: fromUid }: GamePartyModel) =>
  void roomManagerProvider().tryEnterRoom(roomId, { fromUid })

/** Has the user reminded of a party, or not any more if he confirms that. Gives the party as it is then, if it changed. */
export async function remindOfParty({ partyId, isSubscribe }: GamePartyModel): Promise<GamePartyModel | null> {
  const isSure =
    !isSubscribe || (await VomoGeneralDialog.ask({ headline: tr('Sure to cancel reminder of this party?') }))
  if (!isSure) return null
  try {
    return await overlay.loadingWhile(HomeApi.partySubscribe(partyId, isSubscribe ? 2 : 1))
  } catch (error) {
    reportFailure('api_request_failed', 'partySubscribe error', error)
    return null
  }
}
