import { type EnterRoomResp, UserRoomIdentity } from '../../model/room/room_info'
import type { End, Notifier } from '../../state/notifier'
import { StateObject } from '../../state/state_object'
import { ForegroundServiceManager } from '../../utils/foreground_service_manager'
import { Logger } from '../../utils/logger/logger'
import { VomoPingUtils } from '../../utils/ping_utils'
import { tr } from '../../utils/translate'
import { VomoMessagePopUp } from '../../widgets/vomo_message_popup'
import { CommonApi } from '../api/common_api'
import { RoomApi } from '../api/room_api'
import { giftEchoesProvider } from '../long_link/gift_echoes'
import { longLinkProvider } from '../long_link/long_link'
import { longLinkGlobalHandlerProvider } from '../long_link/long_link_global_handler'
import { longLinkRoomHandlerProvider } from '../long_link/long_link_room_handler'
import { longLinkRoomIdHandlerProvider } from '../long_link/long_link_room_id_handler'
import { authenticationUIDProvider } from '../state_manager/authentication_state'
import { hasNetworkProvider, ifOnline } from '../state_manager/has_network'
import { roomChatDraftProvider, roomMsgProvider } from './chat_area/room_msg'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { functionGameControllerProvider } from './function_game/function_game_controller'
import { goldenRoomProvider } from './golden_room'
import { charmStatusProvider } from './mic_area/charm_status'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
} from './mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from './mic_area/room_mic_data_list'
import {
  roomAdminListProvider,
  roomOnlineUserCountProvider,
  roomUserListProvider,
  roomUserRankListProvider,
} from './room_audience'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { roomManagerProvider } from './room_manager'
import {
  digitalCurrencyControllerProvider,
  micPositionProvider,
  roomModeProvider,
  sendGiftMaxNumProvider,
} from './room_values'
import { agoraChannelLifecycleControllerProvider } from './rtc/agora_channel_lifecycle_controller'
import { agoraRtcManagerProvider } from './rtc/agora_rtc_manager'
import { sayHello } from './say_hello'

/** What lives as long as the room. Features add theirs. */
const ofThisRoom: readonly ((roomId: string) => Notifier<unknown>)[] = [
  longLinkRoomIdHandlerProvider,
  giftEchoesProvider,
  roomIdentifyProvider,
  roomInfoDataProvider,
  goldenRoomProvider,
  roomModeProvider,
  roomMicDataListProvider,
  agoraChannelLifecycleControllerProvider,
  charmStatusProvider,
  roomOnlineUserCountProvider,
  roomUserListProvider,
  roomAdminListProvider,
  roomMsgProvider,
  roomChatDraftProvider,
  roomScreenSilentProvider,
  functionGameControllerProvider,
]
/** The same, but without a room of their own. Each room finds them fresh. */
const ofAnyRoom: readonly { (): Notifier<unknown>; invalidate(): void }[] = [
  longLinkRoomHandlerProvider,
  micPositionProvider,
  roomMicAreaStateControllerProvider,
  roomMicAreaKeepControllerProvider,
  sendGiftMaxNumProvider,
]
/** What pushes keep up to date. It is asked for again when some may have been missed. */
const pushed = [
  roomMicDataListProvider,
  roomInfoDataProvider,
  roomUserRankListProvider,
  roomUserListProvider,
  roomAdminListProvider,
  charmStatusProvider,
]
/** What the page can't show without. */
const awaited = [roomModeProvider, roomInfoDataProvider, roomMicDataListProvider, charmStatusProvider]

/** The live room. While it exists, the user is in it. */
export class VoiceRoomController extends StateObject<void> {
  #wasSubscribed = false

  constructor(readonly roomID: string) {
    super()
  }

  build(): void {
    const { roomID } = this
    for (const provider of ofAnyRoom) {
      provider.invalidate()
      this.onDispose(provider().listen())
    }
    for (const provider of ofThisRoom) this.onDispose(provider(roomID).listen())
    void ForegroundServiceManager.startForegroundService()
    this.onDispose(() => void ForegroundServiceManager.stopForegroundService())
    this.every(30_000, () => void this.#beat())
    void this.#beat()
    this.onDispose(longLinkRoomIdHandlerProvider(roomID).listen((isSubscribed) => isSubscribed && this.#onSubscribed()))
    this.onDispose(hasNetworkProvider().listen((hasNetwork) => hasNetwork && this.#checkStay()))
    this.after(2000, () => roomMsgProvider(roomID).sendEnterRoomMsg())
  }

  /** Comes when the page can show. */
  get future(): Promise<unknown> {
    return Promise.allSettled(awaited.map((provider) => provider(this.roomID).future as Promise<unknown>))
  }

  /** Takes the user in, until the result is called. */
  enter(reply: EnterRoomResp, fromUid?: number): End {
    const { identity, digitalCurrency, agoraToken, status, lobbyType, silenceEndTime } = reply
    roomIdentifyProvider(this.roomID).set(identity)
    roomScreenSilentProvider(this.roomID).setSilent(silenceEndTime ?? 0)
    digitalCurrencyControllerProvider().state = digitalCurrency ?? 1
    void this.#showGame(status ?? 0, lobbyType ?? 0)
    longLinkGlobalHandlerProvider.existing()?.stopPlay()
    agoraChannelLifecycleControllerProvider(this.roomID).enterRoom(agoraToken)
    const close = this.listen()
    this.after(2000, () => void sayHello(this.roomID, fromUid))
    if (identity === UserRoomIdentity.owner) void this.#seatOwner()
    return () => {
      void agoraRtcManagerProvider().leaveRoom()
      close()
    }
  }

  /** The user chooses to go. Whoever sits down on the same seat next can be heard. */
  leave(): Promise<void> {
    const seat = roomMicDataListProvider(this.roomID).mySeat
    if (seat?.isMute) void RoomApi.unMuteMic(this.roomID, seat.position)
    return roomManagerProvider().leaveRoom()
  }

  /** A game that the room offers is open, also without the status. */
  async #showGame(status: number, lobbyType: number) {
    const area = roomMicAreaStateControllerProvider()
    area.set(status, lobbyType)
    const { state } = area
    if (status || !lobbyType || !(await functionGameControllerProvider(this.roomID).hasLobby(lobbyType))) return
    if (!this.isDisposed && area.state === state) area.set(1, lobbyType)
  }

  async #seatOwner() {
    await this.future
    if (!this.isDisposed) await roomMicDataListProvider(this.roomID).ownerAutoUpMic()
  }

  /** Tells the server that the user is still there. */
  async #beat() {
    const uid = authenticationUIDProvider().value ?? 0
    try {
      const isIn = await ifOnline(() => RoomApi.roomMicHeartbeat(this.roomID, uid))
      if (isIn === false) void this.#checkStay()
      longLinkProvider().hurry() // a server that answers is there
    } catch (error) {
      Logger.network('long_link_heartbeat_failed', `roomId=${this.roomID}`, error)
      void VomoPingUtils.ping('ping result_postHeartbeat')
    }
  }

  /** What was pushed before is lost. */
  #onSubscribed() {
    void this.#checkStay()
    if (!this.#wasSubscribed) void CommonApi.inRoomSendScreen(this.roomID)
    this.#wasSubscribed = true
    for (const provider of pushed) provider.existing(this.roomID)?.invalidate()
    void this.#refreshUser()
  }

  /** What the user may do here. */
  async #refreshUser() {
    const me = await RoomApi.getRoomUserInfo(this.roomID, authenticationUIDProvider().value ?? 0)
    if (!me || this.isDisposed) return
    roomIdentifyProvider(this.roomID).set(me.roomIdentity)
    roomScreenSilentProvider(this.roomID).setSilent(me.silenceEndTime ?? 0)
  }

  /** The server may have taken the user out without his knowledge. */
  async #checkStay() {
    const isIn = await RoomApi.checkInRoom(this.roomID)
    if (isIn !== false || this.isDisposed || roomManagerProvider().currentRoomID !== this.roomID) return
    void roomManagerProvider().leaveRoom()
    const message = tr('Network abnormality, exited the room.')
    void VomoMessagePopUp.show('', 'one', { message, confirmTitle: tr('Ok'), backDismiss: false, anyPage: true })
  }
}
export const voiceRoomControllerProvider = VoiceRoomController.provider('voiceRoomControllerProvider')
