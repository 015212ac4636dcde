import type { GamePartyModel } from '#/model/home/game_party'
import { isMe } from '#/services/state_manager/authentication_state'
import { PartyAction } from '#/widgets/party/party_action'
import { PartyCard } from '#/widgets/party/party_card'

interface Props {
  party: GamePartyModel
  /** True in the list of past parties. */
  isHistory: boolean
}

const looks = {
  history: { act: 'bg-black text-white', done: 'bg-main-gray text-black', over: 'bg-main-gray text-black/20' },
  list: { act: 'bg-white/10 text-white', done: 'bg-white/10 text-white', over: 'bg-white/10 text-white/30' },
}

/**
 * A party in the room's own list. A party that is on now has no button to join, since the user is in the room already.
 * The host of an upcoming party gets no button for a reminder.
 */
export function GamePartyItem({ party, isHistory }: Props) {
  const isMine = isMe(party.createUserInfo.uid)
  return (
    <PartyCard party={party} canOpen={!isHistory || !party.isOver}>
      {(isHistory || party.isOver || (party.isUpcoming && !isMine)) && (
        <PartyAction party={party} look={looks[isHistory ? 'history' : 'list']} />
      )}
    </PartyCard>
  )
}
