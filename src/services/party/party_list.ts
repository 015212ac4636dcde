import type { GamePartyModel } from '#/model/home/game_party'
import { HomeApi } from '#/services/api/home_api'
import { FreshList } from '#/services/state_manager/fresh_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { Notifier } from '#/state/notifier'
import { serverNow } from '#/utils/server_clock'

/** The party that was loaded or changed last. Lists and pages with parties listen to this and update their own copy. */
export const latestPartyUpdate = new Notifier<GamePartyModel | null>(null)

/**
 * Loads the current state of a party, and updates it wherever it is shown. Returns null if the server sends no data.
 */
export async function loadParty(partyId: number): Promise<GamePartyModel | null> {
  const party = await HomeApi.partyDetail(partyId)
  if (party) latestPartyUpdate.state = party
  return party
}

interface CheckOptions {
  /** Called when loading a party fails. It should call `request` once the server can be reached again. */
  retryOnReconnect: (error: unknown, request: () => void) => void
  /**
   * Delay between the start or end of a party and loading it again, in milliseconds. Before that, the server may still
   * return the old state.
   */
  slack?: number
}

/**
 * Returns a function that must be called every second. It loads each party again that has begun or ended since the last
 * call. It does nothing in the background or without a network, and catches up afterwards.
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

/**
 * Longest random delay before a party that has begun or ended is loaded again, in milliseconds. Without the delay, all
 * phones would send this request in the same second.
 */
const SPREAD = 4000

/** A list of parties. It loads a party again when that party begins or ends. */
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
