import { overlay } from '#/overlay/overlay'
import { ask } from '#/services/actions'
import {
  BigWinStatus,
  gameAlertBigWinControllerProvider,
} from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { GameAlertPreviewWidget } from './game_alert_preview_widget'
import { GameAlertResultWidget } from './game_alert_result_widget'

const TAG = 'gameAlertTag'

/**
 * Opens a dialog about the current big win, a prize that the players of a web game share. Before the start, it
 * announces the prize, then it shows the winners. Does nothing if there is no big win.
 */
export async function openBigWin(): Promise<void> {
  const show = await ask(gameAlertBigWinControllerProvider().getBigWinShow())
  const { announced, shared, paid } = BigWinStatus
  if (!show || ![announced, shared, paid].includes(show.status ?? 0) || overlay.isShowing(TAG)) return
  const Dialog = show.status === announced ? GameAlertPreviewWidget : GameAlertResultWidget
  void overlay.show((close) => <Dialog show={show} close={close} />, { tag: TAG })
}
