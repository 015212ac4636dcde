import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomManagerProvider } from '#/services/room_manager/room_manager'

/** Shows a user's profile: on a card if the room is on the screen, otherwise on a page. */
export async function openUser(uid: number): Promise<void> {
  if (!isRoomOnScreen()) return void router.push(MeHomePageRoute({ userUid: uid, isPopChat: false }))
  const { showUserCard } = await import('#/pages/room/widgets/user_card/show_user_card')
  showUserCard(roomManagerProvider().currentRoomID, uid)
}
