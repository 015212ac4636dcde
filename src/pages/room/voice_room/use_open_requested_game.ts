import { useEffect } from 'react'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { GameBrowserPage } from '#/utils/links/game_browser_page'

/** Parameters of the room page that name a game to open there. */
export interface RequestedGame {
  gameURL?: string
  /** Whether the game page shows an invitation from this room's owner. */
  isShowInviteTips?: boolean
  isNeedOpenBigWin?: boolean
  isNeedOpenTreasure?: boolean
  /** Increases with each request to show the room, so that the same game opens again. */
  request?: number
}

/**
 * Opens the requested game when the room page opens, and again whenever `request` changes. Does nothing if another game
 * is open.
 */
export function useOpenRequestedGame(
  roomId: string,
  { gameURL, isShowInviteTips, isNeedOpenBigWin, isNeedOpenTreasure, request }: RequestedGame,
): void {
  useEffect(() => {
    if (gameURL) GameBrowserPage.showIfNone(gameURL, isShowInviteTips ? roomId : '')
    if (isNeedOpenBigWin) void functionGameControllerProvider(roomId).openBigWin()
    if (isNeedOpenTreasure) void functionGameControllerProvider(roomId).openTreasure()
  }, [roomId, request])
}
