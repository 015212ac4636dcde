import type { RoomMicModel } from '#/model/room/room_mic'
import type { OpenDialog } from '#/overlay/overlay'
import { showVomoNetworkDialog } from '#/services/room_manager/dialogs/vomo_network_dialog'
import {
  microphoneStatusProvider,
  placeholderSeats,
  roomMicDataListProvider,
  uidOn,
} from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { isMe } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { StateObject } from '#/state/state_object'
import { agoraChannelLifecycleConfigCacheProvider } from './agora_channel_lifecycle_config'
import { AgoraChannelStateReporter } from './agora_channel_state_reporter'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'
import { agoraRtcManagerProvider } from './agora_rtc_manager'
import { microphoneFault } from './microphone'
import { selfSettingRoomSpeakerMuteStatusProvider } from './self_setting_room_mute_status'

/**
 * The longest interruption, in milliseconds, after which the microphone opens by itself. After a longer one, such as a
 * phone call, the user may not expect to be heard, so they stay muted until they unmute themselves.
 */
const LONGEST_INTERRUPTION = 10_000

/**
 * Joins and leaves the voice channel of a room. The user is in it while at least one user on a seat isn't muted, and
 * their voice is sent while they are on such a seat. `#follow` checks this after each change.
 */
export class AgoraChannelLifecycleController extends StateObject<void> {
  #operation = 0
  #silentSince = 0
  #networkDialog: OpenDialog<void> | undefined
  readonly #reporter: AgoraChannelStateReporter

  constructor(readonly roomId: string) {
    super()
    this.#reporter = new AgoraChannelStateReporter(roomId)
  }

  build(): void {
    agoraChannelLifecycleConfigCacheProvider.invalidate()
    const follow = () => void this.#follow()
    const ends = [
      this.#seats.listen((next, former) => next.value !== former.value && this.#onMicListChanged(former.value)),
      // Faults are ignored here: after a refusal, this would try again at once, and without end.
      this.#microphone.listen((next, former) => (next === 'muted') !== (former === 'muted') && follow()),
      microphoneFault.listen((next, former) => this.#onMicrophoneFault(next, former)),
      this.#speaker.listen(follow),
      agoraChannelLifecycleConfigCacheProvider().listen(follow),
      hasNetworkProvider().listen((hasNetwork) => hasNetwork && follow()),
      agoraRtcManagerProvider().listen((state) => state === 'disconnected' && follow()),
      () => this.#reporter.flush(),
      () => this.#networkDialog?.close(),
    ]
    for (const end of ends) this.onDispose(end)
    this.every(30_000, follow) // repeats operations that have failed
  }

  /**
   * Called when the user has entered the room. Joins its voice channel, unless all seats are empty or muted (see
   * `#follow`).
   */
  enterRoom(agoraToken: string | null): void {
    agoraRtcManagerProvider().enterRoom(this.roomId, agoraToken)
    void this.#follow()
  }

  /** Called when the room page closes. Sends the report about the seats, since the user may not come back. */
  onRoomDisposed(): void {
    this.#reporter.flush()
  }

  get #seats() {
    return roomMicDataListProvider(this.roomId)
  }
  get #microphone() {
    return microphoneStatusProvider(this.roomId)
  }
  get #speaker() {
    return selfSettingRoomSpeakerMuteStatusProvider(this.roomId)
  }

  /** After a long interruption, mutes the user and their seat before they are heard again. */
  #onMicrophoneFault(fault: typeof microphoneFault.state, former: typeof microphoneFault.state) {
    if (fault === 'silent') this.#silentSince = Date.now()
    const isHeardAgain = former === 'silent' && this.#microphone.state === 'open'
    if (!isHeardAgain || agoraRtcManagerProvider().roomID !== this.roomId) return
    if (Date.now() - this.#silentSince > LONGEST_INTERRUPTION) void this.#seats.muteMyself(true)
  }

  /** If a muted user gets another seat or the layout changes, they stay muted until they unmute themselves. */
  #onMicListChanged(former: readonly RoomMicModel[] = []) {
    const { value: seats, mySeat } = this.#seats
    const before = former.find((seat) => isMe(uidOn(seat)))
    const hasMoved = before?.position !== mySeat?.position || former.length !== seats?.length
    if (hasMoved && before?.isMute && mySeat?.isMute === false) void this.#seats.muteMyself(true)
    void this.#follow()
  }

  async #follow(): Promise<void> {
    const rtc = agoraRtcManagerProvider()
    if (rtc.roomID !== this.roomId) return // the seats of a room that the user has left may still change
    const { value: seats, onMicList: taken, mySeat } = this.#seats
    rtc.muteMicrophone(this.#microphone.state === 'muted')
    rtc.muteSpeaker(this.#speaker.value !== false)
    if (!seats) return
    if (seats === placeholderSeats) return this.#join() // join anyway if the seats can't be loaded

    const open = taken.filter((seat) => !seat.isMute)
    const { enabled, enableNoOnMicAutoLeave, enableAllMutedCountdown } =
      agoraChannelLifecycleConfigCacheProvider().current
    if (enabled) this.#reporter.trackMicState(taken.length, open.length)
    if (!mySeat) void rtc.stopPublish()
    if (enabled && !taken.length) return enableNoOnMicAutoLeave ? this.#leave('noOnMic') : undefined
    if (enabled && !open.length && enableAllMutedCountdown) return this.#leave('allMicMuted')
    if (mySeat && !mySeat.isMute) void rtc.publish(mySeat.position)
    await this.#join()
  }

  async #join() {
    const rtc = agoraRtcManagerProvider()
    const operation = ++this.#operation
    if (!rtc.isInChannel) agoraDebugPanelAdapter.debug('agora_lifecycle_auto_join', `roomID=${this.roomId}`)
    await rtc.joinChannel()
    if (operation !== this.#operation || rtc.roomID !== this.roomId) return
    if (rtc.isInChannel) {
      this.#networkDialog?.close()
      this.#networkDialog = undefined
    } else this.#networkDialog ??= this.#askToReconnect()
  }

  /**
   * Shows a dialog with the choice to reconnect or to leave. If the user closes it without reconnecting, it doesn't
   * open again until the connection has been back.
   */
  #askToReconnect() {
    return showVomoNetworkDialog(
      () => void roomManagerProvider().state?.leave(),
      () => {
        this.#networkDialog = undefined
        agoraRtcManagerProvider().isThrownOut = false
        void this.#follow()
      },
    )
  }

  #leave(reason: 'allMicMuted' | 'noOnMic') {
    const rtc = agoraRtcManagerProvider()
    this.#operation++
    if (rtc.isInChannel)
      agoraDebugPanelAdapter.debug('agora_lifecycle_auto_leave', `roomID=${this.roomId}, reason=${reason}`)
    return rtc.leaveChannel()
  }
}
export const agoraChannelLifecycleControllerProvider = AgoraChannelLifecycleController.provider(
  'agoraChannelLifecycleControllerProvider',
)
