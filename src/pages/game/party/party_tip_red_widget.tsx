import { useWatch } from '#/state/use_state_object'
import { gamePartyListProvider, PartyKind } from './game_party_list'

/** Red dot on the party tab while there are running or upcoming parties. */
export function PartyTipRedWidget() {
  const now = useWatch(gamePartyListProvider(PartyKind.now)).value
  const coming = useWatch(gamePartyListProvider(PartyKind.new)).value
  const hasAny = !!now?.items.length || !!coming?.items.length
  return hasAny && <i className="absolute -end-8 -top-2 size-10 rounded-full bg-badge" />
}
