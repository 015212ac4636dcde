import type { GamePartyModel } from '#/model/home/game_party'
import { FreshList } from '#/services/state_manager/fresh_state'
import { Notifier } from '#/state/notifier'

/** The party that the server has told of last. All lists take it over. */
export const gamePartyListRefresh = new Notifier<GamePartyModel | null>(null)

/** Parties, which begin and end by themselves. */
export abstract class PartyList extends FreshList<GamePartyModel> {
  protected override readonly pageSize = 10

  override build() {
    this.onDispose(gamePartyListRefresh.listen((party) => party && this.renew(party)))
    return super.build()
  }

  idOf({ partyId }: GamePartyModel): number {
    return partyId
  }

  protected renew(party: GamePartyModel): void {
    this.edit((items) => items.map((item) => (item.partyId === party.partyId ? party : item)))
  }
}
