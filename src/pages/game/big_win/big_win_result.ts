import type { GameBigWinResultModel } from '#/model/home/game_big_win'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject } from '#/state/state_object'

/** The winners in one round of a big win: a prize that the players of a web game share. */
class BigWinResult extends AsyncStateObject<GameBigWinResultModel | null> {
  constructor(
    readonly gameBigWinId: string,
    readonly round: number,
  ) {
    super()
  }

  build(): Promise<GameBigWinResultModel | null> {
    return RoomApi.getGameBigWinRankResult(this.gameBigWinId, this.round)
  }
}
export const bigWinResultProvider = BigWinResult.provider('bigWinResultProvider')
