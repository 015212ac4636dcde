import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { StateObject } from '#/state/state_object'

/**
 * Whether the page of the room is open, maybe under other pages. False if the user has minimized the room, although
 * they are still in it.
 */
export class IsInRoom extends StateObject<boolean> {
  build(): boolean {
    this.watch(router)
    return router.fullPath === VoiceRoomPageRoute.path
  }
}
export const isInRoomProvider = IsInRoom.provider('isInRoomProvider', { keepAlive: true })

/** Whether the room is the top page. False while another page covers it, although `IsInRoom` is still true then. */
export const isRoomOnScreen = (): boolean => router.pages.at(-1)?.route?.path === VoiceRoomPageRoute.path
