import type { GamePartyModel } from '#/model/home/game_party'
import { HomeApi } from '#/services/api/home_api'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { PartyList } from '#/widgets/party/party_list'

/** Those that run, those ahead, and those of the user. */
export const PartyKind = { now: 1, new: 2, reminded: 3, created: 4 } as const

/** The parties of one kind. */
export class GamePartyList extends PartyList {
  constructor(readonly type: number) {
    super()
  }

  /** What runs changes while the user is in a room. */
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

  /** What is over has left the public lists. */
  protected override renew(party: GamePartyModel): void {
    if (this.#isPublic && party.isOver) this.drop(party.partyId)
    else super.renew(party)
  }
}
export const gamePartyListProvider = GamePartyList.provider('gamePartyListProvider')
