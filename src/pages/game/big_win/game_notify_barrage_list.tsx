import { RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { hasBigWins } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { StateObject } from '#/state/state_object'
import { retryImport } from '#/utils/wait'

/**
 * Shows a banner on any page when the server announces a big win, a prize that the players of a web game share. Ignores
 * announcements while the application is in the background.
 */
export class GameNotifyBarrageList extends StateObject<void> {
  build(): void {
    const lobby = longLinkGlobalLobbyHandlerProvider()
    this.onDispose(lobby.addSubscriber('RoomLobbyBigWinStatusEvent', RoomLobbyBigWinPushModel, announce))
  }
}
export const gameNotifyBarrageListProvider = GameNotifyBarrageList.provider('gameNotifyBarrageListProvider')

async function announce(bigWin: RoomLobbyBigWinPushModel) {
  if (!bigWin.showScreen || lifecycleStateProvider().isInBackground || !(await hasBigWins())) return
  const { GameNotifyBarrageAnimation } = await retryImport(() => import('./game_notify_barrage_animation'))
  longLinkGlobalHandlerProvider().addBarrage((close) => <GameNotifyBarrageAnimation model={bigWin} close={close} />)
}
