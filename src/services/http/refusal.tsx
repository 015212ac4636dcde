import { UserShutDownModel } from '#/model/me/user_shut_down'
import { overlay } from '#/overlay/overlay'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { VomoCustomerServiceBtn } from '#/widgets/buttons/vomo_customer_service_btn'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { showBottomToast, showCenterToast, showToast } from '#/widgets/vomo_toast'
import { isSessionExpired, ReplyCode } from './reply_code'

/**
 * Paths of purchases. If the user has too few coins, a second toast with "Insufficient coins" appears at the bottom.
 */
const purchases = ['/api/shop/prop/purchaseOnSaleProp', '/api/aristocracy/buy', '/api/redPacket/push']

/**
 * Shows why the server refused a request: as a dialog or a toast, depending on the code. Shows nothing for `kickedOut`,
 * which the room explains itself, or while a dialog for the same code is open.
 */
export function showRefusal(code: number, message: string, path: string): void {
  const tag = `general_dialog${code}`
  if (code === ReplyCode.kickedOut || overlay.isShowing(tag)) return // the room shows its own message for `kickedOut`
  const dialog = { tag, anyPage: true }
  if (isSessionExpired(code)) {
    // No dialog for a request that was still in flight when the user signed out.
    if (authenticationUIDProvider().value || path.startsWith('/oauth2/'))
      askForLogin({ ...dialog, desc: `${message}(${code})` })
  } else if (code === ReplyCode.tooOften) VomoMessagePopUp.show(tr('Frequent operation'), 'one', { ...dialog, message })
  else if (code === ReplyCode.banned) showBan(dialog, UserShutDownModel.of(message), path === '/api/room/inRoom')
  else if (message && code >= 12101 && code <= 12111) VomoMessagePopUp.show(message, 'one', dialog)
  else if (code === ReplyCode.fewCoins) {
    showToast(message || tr('Insufficient coins'))
    if (purchases.includes(path)) showBottomToast(tr('Insufficient coins'))
  } else if (code === ReplyCode.wrongPassword)
    // At the bottom, because a toast in the middle would cover the password input.
    showBottomToast(message || tr('Operation failed'))
  // An error about a seat isn't shown to a user who has left the room.
  else if (!path.startsWith('/api/room/mic/') || roomManagerProvider().currentRoomID) showCenterToast(message)
}

interface Dialog {
  tag: string
  anyPage: boolean
  permanent?: boolean
}

/** Leaves the room, and shows that the login is no longer valid. When the user confirms this, they are signed out. */
function askForLogin(dialog: Dialog & { desc: string }): void {
  void roomManagerProvider().yieldRoom() // otherwise the room would still hear the user through this phone
  VomoGeneralDialog.show({
    ...dialog,
    onConfirm(close) {
      close()
      if (authenticationUIDProvider().value) void AuthenticationController.logout()
    },
  })
}

/** Words for what is banned, by `blackType`. They complete the text "This {} was banned". */
const banned = ['user', 'user', 'device', 'ip'] as const

/** Shows a dialog about a ban of the user, their phone or their IP address, or of the owner of a room. */
export function showBan(dialog: Dialog, ban: UserShutDownModel, isOfRoom = false): void {
  const { blackType } = ban
  const message = ban.lines.join('\n')
  if (isOfRoom) {
    VomoMessagePopUp.show(tr("This user's room was banned"), 'one', { ...dialog, message })
    return
  }
  const isOfUser = blackType === 1
  const user = isOfUser ? myUserInfoProvider.existing()?.value?.userBaseInfo : undefined
  const popUp = VomoMessagePopUp.show(
    tr('This {} was banned', tr(banned[blackType] ?? 'user')),
    isOfUser ? 'one' : 'none',
    {
      ...dialog,
      messageWidget: (
        <>
          <p className="text-[#212121]">{message}</p>
          {user?.userNo && <p>{`${tr('ID: {}', user.userNo)}\n${tr('Nickname: {}', user.nick)}`}</p>}
        </>
      ),
      confirmWidget: <VomoCustomerServiceBtn close={() => popUp.close()} />,
      showCloseButton: isOfUser,
      backDismiss: false,
    },
  )
}
