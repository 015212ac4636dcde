import type { StrategyPushDataModel } from '#/model/home/strategy_push'
import { UserRoomIdentity } from '#/model/room/room_info'
import { overlay } from '#/overlay/overlay'
import { MainPageRoute, VoiceRoomPageRoute } from '#/router/routes'
import { RoomApi } from '#/services/api/room_api'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { whenUserIsFree } from '#/utils/when_user_is_free'
import { OpenGameHallWidget } from './open_game_hall_widget'
import { RecommendedUserInRoomWidget } from './recommended_user_in_room_widget'
import type { StrategyEvent } from './strategy_push_controller'

const GAME_HALL = 'open_game_hall_tag'

/**
 * Recommends or enters a room, or opens a game, as soon as the user isn't busy. Returns false if that doesn't fit any
 * more, for example because the user has entered another room by then.
 */
export async function showStrategyPush(
  event: StrategyEvent,
  { type, requestId }: StrategyPushDataModel,
): Promise<boolean> {
  if (type === 'room' && requestId) {
    if (event === 'RECOMMEND_IN_ROOM') return recommendRoom(requestId)
    if (event === 'NEW_USER_IN_ROOM')
      return (await waitUntilFree(MainPageRoute.path, isOutside)) && enterRoom(requestId)
  }
  if (type === 'game') {
    if (event === 'HOST_SIDE_GAME_HALL') return offerGameHall()
    if (requestId) return openGame(requestId)
  }
  return true
}

/**
 * Waits until the page with this path is on top and the user isn't busy, for example typing. Returns false if
 * `isFitting` is false before or after that, or if the user has entered or left a room meanwhile.
 */
async function waitUntilFree(path: string, isFitting: () => boolean): Promise<boolean> {
  if (!isFitting()) return false
  const { version } = roomManagerProvider()
  await whenUserIsFree(path)
  return isFitting() && roomManagerProvider().version === version
}

const isOutside = () => !roomManagerProvider().currentRoomID
const canPlay = () => isInRoomProvider().state && !GameBrowserPage.isExist()

async function recommendRoom(roomId: string) {
  if (!isOutside()) return false
  const room = await RoomApi.getRoomInfo(roomId)
  if (!room) return true
  if (!(await waitUntilFree(MainPageRoute.path, isOutside))) return false
  const wantsIn = await overlay.show<boolean>(
    (close) => <RecommendedUserInRoomWidget room={room.detailInfo} close={close} />,
    { tag: 'recommended_user_in_room', alignment: 'top', maskColor: 'transparent', anyPage: true },
  )
  return !wantsIn || enterRoom(roomId)
}

function enterRoom(roomId: string) {
  const isPossible = isOutside()
  if (isPossible) void roomManagerProvider().tryEnterRoom(roomId)
  return isPossible
}

async function openGame(url: string) {
  if (!(await waitUntilFree(VoiceRoomPageRoute.path, canPlay))) return false
  GameBrowserPage.showGameBrowser(url, roomManagerProvider().currentRoomID)
  return true
}

async function offerGameHall() {
  const isFitting = () =>
    canPlay() &&
    !overlay.isShowing(GAME_HALL) &&
    !roomMicAreaStateControllerProvider().state.responseState &&
    roomIdentifyProvider(roomManagerProvider().currentRoomID).value === UserRoomIdentity.owner
  if (!(await waitUntilFree(VoiceRoomPageRoute.path, isFitting))) return false
  const roomId = roomManagerProvider().currentRoomID
  void overlay.show((close) => <OpenGameHallWidget roomId={roomId} close={close} />, {
    tag: GAME_HALL,
    alignment: 'top',
  })
  return true
}
