import { anyJson } from '#/model/record'
import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { ReplyCode } from '#/services/http/reply_code'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { RoomState } from '#/services/room_manager/room_state'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'

/** Whether the music player of a room is open, and how. One user at a time has it, which the server sees to. */
export class VomoRoomMusicStateController extends RoomState<'closed' | 'minimised' | 'maximised'> {
  build() {
    this.onDispose(
      longLinkGlobalUserHandlerProvider().addSubscriber('RoomClosePlayerEvent', anyJson, () => this.close()),
    )
    return 'closed' as const
  }

  /** Who insists takes the player over from somebody else. */
  async openPlayerAction(isInsisting = false): Promise<void> {
    const reply = await overlay.loadingWhile(RoomApi.openPlayerAction(isInsisting, this.roomId))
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

  /** Tells the server. Whether it agrees. */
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
