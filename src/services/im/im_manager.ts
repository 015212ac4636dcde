import { overlay } from '#/overlay/overlay'
import { oneWindow } from '#/platform/one_window'
import { TokenApi } from '#/services/api/token_api'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationIsLoginProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider, ifOnline } from '#/services/state_manager/phone/has_network'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { DebugConfigManager } from '#/utils/debug_config_manager'
import { Logger } from '#/utils/logger/logger'
import { VomoPingUtils } from '#/utils/logger/ping_utils'
import { retryDelayFor } from '#/utils/retry_delay'
import { tr } from '#/utils/translate'
import { delayIdleWork } from '#/utils/wait'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { showCenterToast } from '#/widgets/vomo_toast'
import { conversationListProvider, conversationUnreadCountProvider } from './conversation_list'
import { im } from './im'
import { ImError } from './im_sdk'

/** States to load again when an `outdated` event concerns all chats. */
const conversations = [conversationListProvider, conversationUnreadCountProvider]

const CONNECTED = 0
const FAILED = 1
const CONNECTING = 2

/**
 * The connection of private messages: 0 connected (also before the first attempt), 1 failed, 2 connecting, or waiting
 * to repeat a failed login.
 */
export class VomoIMConnectStatu extends StateObject<number> {
  #endPatience = () => {}

  build(): number {
    return CONNECTED
  }

  /** Sets the state to connected, and closes the dialogs about a failed connection. */
  connected(): void {
    overlay.dismiss('imConnect')
    overlay.dismiss('imConnectAlter')
    this.state = CONNECTED
  }

  /**
   * Signs in, unless a login is running or has succeeded. If there is no connection after 5 seconds, an error message
   * replaces the dialog "imConnect".
   */
  reConnect(): void {
    this.#endPatience()
    this.#endPatience = this.after(5000, () => {
      if (this.state === CONNECTED) return
      overlay.dismiss('imConnect')
      VomoMessagePopUp.show(tr('Network abnormality, please try again later'), 'one', { tag: 'imConnectAlter' })
    })
    void iMManagerProvider().signIn()
  }
}
export const vomoIMConnectStatuProvider = VomoIMConnectStatu.provider('vomoIMConnectStatuProvider')

/**
 * Keeps the user signed in to private messages while the main page is open. When that page closes or the user changes,
 * this signs out and leaves the voice room.
 */
export class IMManager extends AsyncStateObject<void> {
  /** The login that is running or has succeeded. */
  #login: Promise<void> | undefined
  #failures = 0

  build(): Promise<void> | void {
    if (!this.watch(authenticationUIDProvider()).value) return
    const status = vomoIMConnectStatuProvider()
    const ends = [
      status.listen(),
      () => {
        im.logout().catch((error) => Logger.network('im_error', 'logout', error))
        void roomManagerProvider.existing()?.leaveRoom()
      },
      im.on('connecting', () => {
        status.state = CONNECTING
        void VomoPingUtils.ping('im_manager_onConnecting')
      }),
      im.on('connected', () => {
        Logger.network('im_connection', 'connect success')
        status.connected()
      }),
      im.on('connectFailed', (code, error) => {
        Logger.network('im_connect_failed', `code=${code}, error=${error}`)
        status.state = FAILED
        void VomoPingUtils.ping('im_manager_onConnectFailed')
      }),
      im.on('outdated', (userID) => {
        if (!userID) for (const provider of conversations) provider.invalidate()
      }),
      im.on('kickedOffline', () => void leaveToOtherDevice()),
      im.on('userSigExpired', () => {
        Logger.user('user_sig_expired', 'IM onUserSigExpired')
        this.#login = undefined
        void this.signIn()
      }),
      hasNetworkProvider().listen((hasNetwork) => {
        if (!hasNetwork) return
        this.#failures = 0 // a running attempt may still fail, and must be followed by another one soon
        void this.signIn()
      }),
    ]
    for (const end of ends) this.onDispose(end)
    return this.signIn()
  }

  /**
   * Signs in, unless a login is running or has succeeded. Never rejects: after a failure, it sets `VomoIMConnectStatu`
   * and tries again later.
   */
  signIn(): Promise<void> {
    this.#login ??= this.#signIn()
    return this.#login
  }

  async #signIn() {
    const isLatest = this.latest()
    this.onDispose(() => {
      this.#login = undefined
    })
    const userID = `${authenticationUIDProvider().value}`
    try {
      const { appID, token } = await ifOnline(TokenApi.getTimToken)
      if (!isLatest()) return
      await delayIdleWork(im.initialise(appID)) // it downloads the chat service's code
      if (!isLatest()) return
      await im.login(userID, (await DebugConfigManager.imLoginFailureTest()) ? `${token} 0` : token)
      this.#failures = 0
      Logger.network('im_login_success', `appID=${appID}`)
      vomoIMConnectStatuProvider().connected()
    } catch (error) {
      if (!isLatest()) return
      this.#login = undefined
      vomoIMConnectStatuProvider().state = CONNECTING
      Logger.network('im_login_failed', `userId=${userID}`, error)
      if (error instanceof ImError && !this.#failures)
        showCenterToast(tr('<IM login failed {}', error.code), { displayTime: 5000 })
      this.after(retryDelayFor(++this.#failures), () => void this.signIn())
    } finally {
      overlay.dismiss('imConnect')
    }
  }
}
export const iMManagerProvider = IMManager.provider('iMManagerProvider')

async function leaveToOtherDevice() {
  Logger.user('kicked_offline', 'IM onKickedOffline')
  if (!authenticationIsLoginProvider().state || oneWindow.isReplaced) return
  void roomManagerProvider().yieldRoom()
  await AuthenticationController.logout()
  VomoGeneralDialog.show({
    headline: tr('Your account was logged in from another device'),
    confirm: tr('OK'),
    cancel: '',
    permanent: true,
    anyPage: true,
    onConfirm: (close) => close(),
  })
}
