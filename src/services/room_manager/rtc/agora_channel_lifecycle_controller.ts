import type { RoomMicModel } from '../../../model/room/room_mic'
import type { Shown } from '../../../overlay/overlay'
import { showVomoNetworkDialog } from '../../../pages/room/voice_room/widgets/network/vomo_network_dialog'
import { StateObject } from '../../../state/state_object'
import { authenticationUIDProvider } from '../../state_manager/authentication_state'
import { hasNetworkProvider } from '../../state_manager/has_network'
import { roomManagerProvider } from '../room_manager'
import { agoraChannelLifecycleConfigCacheProvider } from './agora_channel_lifecycle_config'
import { AgoraChannelStateReporter } from './agora_channel_state_reporter'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'
import { agoraRtcManagerProvider } from './agora_rtc_manager'
import {
  selfSettingRoomMicMuteStatusProvider,
  selfSettingRoomSpeakerMuteStatusProvider,
} from './self_setting_room_mute_status'

type AgoraChannelLifecycleStatus = 'waitingInitialMicList' | 'joining' | 'joined' | 'leaving' | 'disconnected'

/**
 * Has the voice follow the seats: the user is in the channel while somebody can be heard, and speaks while the seats
 * show the user with an open microphone. All that may change this leads to `#follow`.
 */
export class AgoraChannelLifecycleController extends StateObject<AgoraChannelLifecycleStatus> {
  /** The seats that hold a user. */
  #taken: readonly RoomMicModel[] | undefined
  #operation = 0
  #networkDialog: Shown<void> | undefined
  readonly #reporter: AgoraChannelStateReporter

  constructor(readonly roomId: string) {
    super()
    this.#reporter = new AgoraChannelStateReporter(roomId)
  }

  build(): AgoraChannelLifecycleStatus {
    agoraChannelLifecycleConfigCacheProvider.invalidate()
    const ends = [
      this.#settings.microphone.listen(() => this.#applyMutes()),
      this.#settings.speaker.listen(() => this.#applyMutes()),
      agoraChannelLifecycleConfigCacheProvider().listen(() => void this.#follow('config')),
      hasNetworkProvider().listen((hasNetwork) => {
        if (hasNetwork) void this.#follow('network')
      }),
      agoraRtcManagerProvider().listen((connection, former) => {
        const isEntry = connection === former
        if (isEntry || (this.state === 'joined' && connection !== 'reconnecting')) void this.#follow(connection)
      }),
      () => this.#reporter.flush(),
      () => this.#networkDialog?.close(),
    ]
    for (const end of ends) this.onDispose(end)
    return 'waitingInitialMicList'
  }

  async onMicListChanged(seats: readonly RoomMicModel[], source: string): Promise<void> {
    this.#taken = seats.filter((seat) => seat.roomUserBaseDto)
    await this.#follow(source)
  }

  /** A room whose seats can't be loaded still has a voice. */
  async onInitialMicListLoadFailed(): Promise<void> {
    await this.#join('initial_mic_list_failed')
  }

  /** The room page has gone, perhaps for good. */
  onRoomDisposed(): void {
    this.#reporter.flush()
  }

  get #settings() {
    return {
      microphone: selfSettingRoomMicMuteStatusProvider(this.roomId),
      speaker: selfSettingRoomSpeakerMuteStatusProvider(this.roomId),
    }
  }

  get #mySeat() {
    const uid = authenticationUIDProvider().value
    return this.#taken?.find((seat) => seat.roomUserBaseDto?.userBase.uid === uid)
  }

  /** The rooms that the user has left may still send seats. */
  get #isHere() {
    return agoraRtcManagerProvider().roomID === this.roomId
  }

  /** What isn't known yet counts as muted. */
  #applyMutes() {
    if (!this.#isHere) return
    const { microphone, speaker } = this.#settings
    agoraRtcManagerProvider().muteMicrophone(microphone.value !== false || this.#mySeat?.isMute !== false)
    agoraRtcManagerProvider().muteSpeaker(speaker.value !== false)
  }

  async #follow(source: string): Promise<void> {
    this.#applyMutes()
    const taken = this.#taken
    if (!this.#isHere || !taken) return
    const open = taken.filter((seat) => !seat.isMute)
    const { enabled, enableNoOnMicAutoLeave, enableAllMutedCountdown } =
      agoraChannelLifecycleConfigCacheProvider().current
    if (enabled) this.#reporter.trackMicState(taken.length, open.length)

    const rtc = agoraRtcManagerProvider()
    const seat = this.#mySeat
    if (!seat) void rtc.stopPublish()
    if (enabled && !taken.length) return enableNoOnMicAutoLeave ? this.#leave('noOnMic', source) : undefined
    if (enabled && !open.length && enableAllMutedCountdown) return this.#leave('allMicMuted', source)
    if (seat && !seat.isMute) rtc.publish(seat.position).catch(() => {}) // the next seats try again
    await this.#join(source)
  }

  async #join(source: string) {
    if (!this.#isHere) return
    const rtc = agoraRtcManagerProvider()
    const operation = ++this.#operation
    if (!rtc.isInChannel) {
      this.state = 'joining'
      this.#log('agora_lifecycle_auto_join', `reason=${source}`)
      await rtc.joinChannel()
    }
    if (operation !== this.#operation) return
    this.state = rtc.isInChannel ? 'joined' : 'disconnected'
    if (rtc.isInChannel) this.#networkDialog?.close()
    else if (this.#isHere) this.#askToReconnect()
  }

  #askToReconnect() {
    this.#networkDialog?.close()
    this.#networkDialog = showVomoNetworkDialog(
      () => void roomManagerProvider().leaveRoom(),
      () => void this.#join('reconnect'),
    )
  }

  async #leave(reason: 'allMicMuted' | 'noOnMic', source: string) {
    const rtc = agoraRtcManagerProvider()
    const operation = ++this.#operation
    this.state = 'leaving'
    this.#log('agora_lifecycle_auto_leave', `reason=${reason}, source=${source}`)
    await rtc.leaveChannel()
    if (operation === this.#operation) this.state = rtc.isInChannel ? 'joined' : 'disconnected'
  }

  #log(event: string, message: string) {
    agoraDebugPanelAdapter.debug(event, `roomID=${this.roomId}, ${message}`)
  }
}
export const agoraChannelLifecycleControllerProvider = AgoraChannelLifecycleController.provider(
  'agoraChannelLifecycleControllerProvider',
)
