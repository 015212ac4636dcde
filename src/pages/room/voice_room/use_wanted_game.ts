import { useEffect } from 'react'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { GameBrowserPage } from '#/utils/links/game_browser_page'

/** What a link into a room may ask for. */
export interface WantedGame {
  gameURL?: string
  /** Whether the room's owner invites to that game. */
  isShowInviteTips?: boolean
  isNeedOpenBigWin?: boolean
  isNeedOpenTreasure?: boolean
  /** A new number each time that the user wants something, if only the same again. */
  wish?: number
}

/** Opens the game for which the user has come into the room. */
export function useWantedGame(
  roomId: string,
  { gameURL, isShowInviteTips, isNeedOpenBigWin, isNeedOpenTreasure, wish }: WantedGame,
): void {
  useEffect(() => {
    if (gameURL) GameBrowserPage.showIfNone(gameURL, isShowInviteTips ? roomId : '')
    if (isNeedOpenBigWin) void functionGameControllerProvider(roomId).openBigWin()
    if (isNeedOpenTreasure) void functionGameControllerProvider(roomId).openTreasure()
  }, [roomId, wish])
}
