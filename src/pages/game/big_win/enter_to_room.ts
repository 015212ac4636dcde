import type { RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import { partyListProvider } from '#/pages/main/sub_pages/home/party_list'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { randomItem } from '#/utils/numbers'

/**
 * Opens the game of a big win. If the user isn't on the page of a room, first offers to take them to a random one from
 * the home list.
 */
export function enterToRoom({ gameUrl }: RoomLobbyBigWinPushModel): void {
  if (isInRoomProvider().state) GameBrowserPage.showGameBrowser(gameUrl ?? '')
  else playInAnyRoom(gameUrl ?? '')
}

function playInAnyRoom(gameURL: string): void {
  const room = randomItem(partyListProvider.existing(null)?.items ?? [])
  if (room && room.roomId !== roomManagerProvider().currentRoomID)
    void roomManagerProvider().tryEnterRoomWithConfirmDialog(room.roomId, { gameURL })
}
