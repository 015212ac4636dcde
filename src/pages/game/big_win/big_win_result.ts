import type { GameBigWinResultModel } from '#/model/home/game_big_win'
import { RoomApi } from '#/services/api/room_api'
import { gameAlertBigWinControllerProvider } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { AsyncStateObject } from '#/state/state_object'

/**
 * The winners in one round of a big win: a prize that the players of a web game share. Empty until the round has ended.
 */
class BigWinResult extends AsyncStateObject<GameBigWinResultModel | null> {
  constructor(
    readonly gameBigWinId: string,
    readonly round: number,
  ) {
    super()
  }

  build(): Promise<GameBigWinResultModel | null> {
    this.watch(gameAlertBigWinControllerProvider()) // the server pushes the big win when a round ends
    return RoomApi.getGameBigWinRankResult(this.gameBigWinId, this.round)
  }
}
export const bigWinResultProvider = BigWinResult.provider('bigWinResultProvider')
