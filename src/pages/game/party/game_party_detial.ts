import type { GamePartyModel, GamePartyRankModel } from '#/model/home/game_party'
import type { SimpleBaseUserInfo } from '#/model/me/base_user_info'
import { act } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { latestPartyUpdate, loadParty, partyCheck } from '#/services/party/party_list'
import { FreshState } from '#/services/state_manager/fresh_state'
import { PagingController } from '#/widgets/list_view/paging_controller'

/** A party with the latest data from the server, or null if the server has sent none. */
export class GamePartyDetial extends FreshState<GamePartyModel | null> {
  constructor(readonly partyId: number) {
    super()
  }

  override build() {
    this.onDispose(
      latestPartyUpdate.listen((party) => {
        if (party?.partyId === this.partyId) this.value = party
      }),
    )
    const own = () => (this.value ? [this.value] : [])
    this.every(1000, partyCheck(own, { retryOnReconnect: (...failed) => this.retryOnReconnect(...failed) }))
    return super.build()
  }

  protected async load(): Promise<GamePartyModel | null> {
    return (await loadParty(this.partyId)) ?? this.value ?? null
  }

  async cancle(): Promise<void> {
    await act(`party ${this.partyId}`, [this.partyId], HomeApi.partyCancel)
    this.invalidate()
  }
}
export const gamePartyDetialProvider = GamePartyDetial.provider('gamePartyDetialProvider')

/** Users who will be reminded when a party begins. */
export class GamePartyFollowerList extends PagingController<SimpleBaseUserInfo> {
  protected override readonly pageSize = 10
  /** Total number of followers. Undefined until the first page has loaded. */
  total: number | undefined

  constructor(readonly partyId: number) {
    super()
  }

  idOf({ uid }: SimpleBaseUserInfo): number {
    return uid
  }

  protected async load(page: number) {
    const answer = await HomeApi.partyFollowerList(this.partyId, page)
    this.total = answer?.total ?? 0
    return answer ?? []
  }
}
export const gamePartyFollowerListProvider = GamePartyFollowerList.provider('gamePartyFollowerListProvider')

/** Rankings of a party: users who gave the most gifts, and users who received the most. */
export const PartyRank = { supporters: 1, stars: 2 } as const

export class GamePartyRankList extends PagingController<GamePartyRankModel> {
  constructor(
    readonly partyId: number,
    readonly type: number,
  ) {
    super()
  }

  idOf({ uid }: GamePartyRankModel): number {
    return uid
  }

  protected async load(page: number) {
    return (await HomeApi.partyRank(this.partyId, this.type, page)) ?? []
  }
}
export const gamePartyRankListProvider = GamePartyRankList.provider('gamePartyRankListProvider')
