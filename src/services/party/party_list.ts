import type { GamePartyModel } from '#/model/home/game_party'
import { HomeApi } from '#/services/api/home_api'
import { FreshList } from '#/services/state_manager/fresh_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { Notifier } from '#/state/notifier'
import { serverNow } from '#/utils/server_clock'

/** The party that the server has told of last. All lists take it over. */
export const latestPartyUpdate = new Notifier<GamePartyModel | null>(null)

/** Returns a party as the server knows it now, and has all lists take it over. */
export async function loadParty(partyId: number): Promise<GamePartyModel | null> {
  const party = await HomeApi.partyDetail(partyId)
  if (party) latestPartyUpdate.state = party
  return party
}

interface CheckOptions {
  /** Takes a request that has failed, to repeat it once the server can be reached. */
  retryOnReconnect: (error: unknown, request: () => void) => void
  /** Milliseconds to wait after the moment. A server that is asked too early gives the former state. */
  slack?: number
}

/**
 * Returns a check to run every second: it loads the parties again that have begun or ended since the last one. In the
 * background and without a network it waits.
 */
export function partyCheck(
  parties: () => readonly GamePartyModel[],
  { retryOnReconnect, slack = 1000 }: CheckOptions,
): () => void {
  const load = (partyId: number): unknown =>
    loadParty(partyId).catch((error) => retryOnReconnect(error, () => void load(partyId)))
  let last = serverNow() - slack
  return () => {
    if (lifecycleStateProvider().state !== 'resumed' || !hasNetworkProvider().state) return
    const now = serverNow() - slack
    for (const { partyId, changesAt } of parties()) if (changesAt > last && changesAt <= now) load(partyId)
    last = now
  }
}

/** Milliseconds. The home page watches parties, and not all phones should ask in the same second. */
const SPREAD = 4000

/** Parties, which begin and end by themselves. */
export abstract class PartyList extends FreshList<GamePartyModel> {
  protected override readonly pageSize = 10

  override build() {
    this.onDispose(latestPartyUpdate.listen((party) => party && this.updateParty(party)))
    const slack = 1000 + Math.random() * SPREAD
    this.every(
      1000,
      partyCheck(() => this.items, { retryOnReconnect: (...failed) => this.retryOnReconnect(...failed), slack }),
    )
    return super.build()
  }

  idOf({ partyId }: GamePartyModel): number {
    return partyId
  }

  protected updateParty(party: GamePartyModel): void {
    this.edit((items) => items.map((item) => (item.partyId === party.partyId ? party : item)))
  }
}
