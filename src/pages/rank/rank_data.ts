import type { RankAllResponse, RankResponse, RoomRankRes } from '#/model/home/rank'
import { CommonApi, type RankTimeStyle, type RankTopStyle } from '#/services/api/common_api'
import { FreshState } from '#/services/state_manager/fresh_state'
import { serverNow } from '#/utils/server_clock'

export interface Ranking<R> {
  readonly ranks: R | null
  /** End of the period by the server's clock, in milliseconds. */
  readonly end: number
}

/**
 * Delay after the end of a period, in milliseconds. The server counts in whole seconds, so an earlier request could
 * return the old period.
 */
const SLACK = 1000

/** A ranking that is loaded again when its period ends. */
export abstract class RankData<R extends { countdown: number }> extends FreshState<Ranking<R>> {
  protected abstract ask(): Promise<R | null>

  protected async load(): Promise<Ranking<R>> {
    const isLatest = this.latest()
    const ranks = await this.ask()
    const left = 1000 * (ranks?.countdown ?? 0)
    if (isLatest() && left > 0) this.after(left + SLACK, () => this.invalidate())
    return { ranks, end: serverNow() + left }
  }
}

/** A ranking of users, in the whole application or in one room. */
export class RankRequestData extends RankData<RankResponse> {
  constructor(
    readonly rankTopStyle: RankTopStyle,
    readonly ranktimeStyle: RankTimeStyle,
    readonly roomId: string | null = null,
    readonly isInRoom = false,
  ) {
    super()
  }

  /**
   * Loads the ranking again. In a room, also reloads the total value of the gifts, which is shown above the ranking.
   */
  override fetchLatest() {
    rankRequestAllDataProvider.existing(this.ranktimeStyle, this.roomId ?? '')?.invalidate()
    return super.fetchLatest()
  }

  protected ask(): Promise<RankResponse | null> {
    const { rankTopStyle, ranktimeStyle, roomId, isInRoom } = this
    return rankTopStyle === 'roomProfit'
      ? CommonApi.getUserRankIncome(ranktimeStyle, roomId ?? '')
      : CommonApi.getUserRank(rankTopStyle, ranktimeStyle, roomId, isInRoom)
  }
}
export const rankRequestDataProvider = RankRequestData.provider('rankRequestDataProvider')

export class RankRoomRequestData extends RankData<RoomRankRes> {
  constructor(readonly frequencyType: RankTimeStyle) {
    super()
  }

  protected ask(): Promise<RoomRankRes | null> {
    return CommonApi.getRoomRank(this.frequencyType)
  }
}
export const rankRoomRequestDataProvider = RankRoomRequestData.provider('rankRoomRequestDataProvider')

/** Total value of the gifts in a room during one period: the coins spent, and the diamonds received. */
export class RankRequestAllData extends FreshState<RankAllResponse | null> {
  constructor(
    readonly ranktimeStyle: RankTimeStyle,
    readonly roomId: string,
  ) {
    super()
  }

  protected load(): Promise<RankAllResponse | null> {
    return CommonApi.getUserRankAll(this.ranktimeStyle, this.roomId)
  }
}
export const rankRequestAllDataProvider = RankRequestAllData.provider('rankRequestAllDataProvider')
