import { anyJson } from '#/model/record'
import { ask } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { ReplyCode } from '#/services/http/reply_code'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { RoomState } from '#/services/room_manager/room_state'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'

/**
 * Whether the user's music player is closed, minimized or open. The server allows only one user of a room to have it.
 */
export class VomoRoomMusicStateController extends RoomState<'closed' | 'minimised' | 'maximised'> {
  build() {
    const news = longLinkGlobalUserHandlerProvider()
    this.onDispose(news.addSubscriber('RoomClosePlayerEvent', anyJson, () => this.close()))
    this.onDispose(news.listen((isSubscribed) => isSubscribed && this.#checkOwner()))
    return 'closed' as const
  }

  /**
   * Opens the music player. If another user has it, asks whether to take it over. With `isInsisting`, takes it over
   * without asking.
   */
  async openPlayerAction(isInsisting = false): Promise<void> {
    const reply = await ask(RoomApi.openPlayerAction(isInsisting, this.roomId))
    if (this.isDisposed) return
    if (reply?.code === ReplyCode.success) this.onMaximize()
    if (reply?.code !== ReplyCode.playerTaken) return
    const isSure = await VomoMessagePopUp.show('', 'row', {
      tag: '4062_open_music',
      message: reply.message ?? '',
      confirmTitle: tr('Confirm'),
    })
    if (isSure) await this.openPlayerAction(true)
  }

  /** Closes the music player if somebody else has taken it over while the connection was lost. */
  async #checkOwner() {
    if (this.state === 'closed') return
    const reply = await RoomApi.openPlayerAction(false, this.roomId).catch(() => null)
    if (reply?.code === ReplyCode.playerTaken && !this.isDisposed) this.close()
  }

  /**
   * Gives the music player back to the server, so that another user can take it. Returns whether that has worked. The
   * player stays open until `close` is called.
   */
  async closePlayerAction(): Promise<boolean> {
    return this.state === 'closed' || RoomApi.closePlayerAction(this.roomId)
  }

  onMinimize(): void {
    this.state = 'minimised'
  }
  onMaximize(): void {
    this.state = 'maximised'
  }

  close(): void {
    this.state = 'closed'
    agoraRtcManagerProvider().music.stopPlayMusic()
  }
}
export const vomoRoomMusicStateControllerProvider = VomoRoomMusicStateController.provider(
  'vomoRoomMusicStateControllerProvider',
)
