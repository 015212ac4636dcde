import type { GamePartyModel } from '#/model/home/game_party'
import { HomeApi } from '#/services/api/home_api'
import { PartyList } from '#/services/party/party_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'

/**
 * Kinds of lists: running parties, upcoming parties, parties with a reminder for the user, and the user's own parties.
 */
export const PartyKind = { now: 1, new: 2, reminded: 3, created: 4 } as const

/** A list of parties of one `PartyKind`. */
export class GamePartyList extends PartyList {
  constructor(readonly type: number) {
    super()
  }

  /**
   * Also reloads the lists of running and upcoming parties when the user leaves a room, since they may have changed.
   */
  override build() {
    if (this.#isPublic) this.onDispose(roomManagerProvider().listen((room) => room || this.invalidate()))
    return super.build()
  }

  get #isPublic() {
    return this.type === PartyKind.now || this.type === PartyKind.new
  }

  protected load(page: number): Promise<readonly GamePartyModel[]> {
    return HomeApi.partyGameList(this.type, page)
  }

  /**
   * Updates a changed party. The list of running parties removes it when it has ended, the list of upcoming parties
   * when it has begun. If it belongs in one of them but is missing there, that list is reloaded, unless it has further
   * pages.
   */
  protected override updateParty(party: GamePartyModel): void {
    const isHere = this.items.some(({ partyId }) => partyId === party.partyId)
    const belongsHere = this.type === PartyKind.now ? party.isLive : party.isUpcoming
    if (!this.#isPublic || (belongsHere && isHere)) super.updateParty(party)
    else if (!belongsHere) this.drop(party.partyId)
    else if (this.value && !this.value.next) this.invalidate()
  }
}
export const gamePartyListProvider = GamePartyList.provider('gamePartyListProvider')
