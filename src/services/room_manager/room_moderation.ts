import { int, opt, or, record, text } from '#/model/record'
import { UserRoomIdentity } from '#/model/room/room_info'
import { RoomKickModel, RoomUserIdentityUpdateModel } from '#/model/room/room_push'
import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { isMe } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { roomMicDataListProvider } from './mic_area/room_mic_data_list'
import { showKickedOut } from './room_entry_dialogs'
import { roomIdentifyProvider } from './room_identify'
import { roomManagerProvider } from './room_manager'
import { RoomState } from './room_state'

class Invitation extends record('Invitation', { uid: int, nick: or(text, '') }) {}
class SeatLoss extends record('SeatLoss', { uid: opt(int), hint: opt(text) }) {}

/**
 * Handles what the owner and the managers of the room do to the user: remove them from the room or from their seat,
 * invite them to a seat, or change their role.
 */
export class RoomModeration extends RoomState<void> {
  build(): void {
    const { roomId } = this
    this.onPush('RoomKickOutEvent', RoomKickModel, ({ roomId, from, msg }) => {
      if (roomId !== roomManagerProvider().currentRoomID || !isMe(from?.uid)) return
      void roomManagerProvider().leaveRoom()
      showKickedOut(msg)
    })
    this.onPush('RoomMicInviteUpEvent', Invitation, async ({ uid, nick }) => {
      const isInRoom = router.fullPath === VoiceRoomPageRoute.path && router.currentRoutePath !== 'me-homepage'
      if (!isMe(uid) || !isInRoom) return
      const headline = tr('{} invites you to take the mic', nick)
      if (await VomoGeneralDialog.ask({ headline, confirm: tr('Accept'), cancel: tr('Ignore'), tag: 'mic_invitation' }))
        await roomMicDataListProvider(roomId).upMicLeisureMic()
    })
    this.onPush('RoomMicKickOutEvent', SeatLoss, ({ uid }) => {
      if (isMe(uid)) showNotice(tr('Kick out of Mic'), tr('You have been kicked out of the Mic'))
    })
    this.onPush('AdjustRoomMicKickOutEvent', SeatLoss, ({ uid, hint }) => {
      const reason = hint ?? tr('Due to change the mic layout, you have been kicked out of the Mic')
      if (isMe(uid)) showNotice(tr('Notice'), reason)
    })
    this.onPush('RoomIdentityUpdateEvent', RoomUserIdentityUpdateModel, ({ uid, roomIdentity, authorityNick }) => {
      if (!isMe(uid)) return
      const { audience, manager, owner } = UserRoomIdentity
      const identity = { 1000: manager, 2000: owner }[roomIdentity] ?? audience
      roomIdentifyProvider(roomId).set(identity)
      showNotice(
        authorityNick ?? tr('house-owner'),
        identity === audience ? tr('has removed you as room admin') : tr('has set you as the room admin'),
      )
    })
  }
}
export const roomModerationProvider = RoomModeration.provider('roomModerationProvider')

/** Shows a notice that stays open when the user goes to another page. */
const showNotice = (headline: string, desc: string) =>
  VomoGeneralDialog.ask({
    headline,
    desc,
    confirm: tr('OK'),
    cancel: '',
    buttonAxis: 'vertical',
    anyPage: true,
    tag: 'room_order',
  })
