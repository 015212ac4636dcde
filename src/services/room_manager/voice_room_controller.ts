import { int, or, record } from '#/model/record'
import { type EnterRoomResp, UserRoomIdentity } from '#/model/room/room_info'
import { CommonApi } from '#/services/api/common_api'
import { RoomApi } from '#/services/api/room_api'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { longLinkRoomHandlerProvider } from '#/services/long_link/handlers/long_link_room_handler'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider, ifOnline } from '#/services/state_manager/phone/has_network'
import type { Notifier, Unsubscribe } from '#/state/notifier'
import { Logger } from '#/utils/logger/logger'
import { VomoPingUtils } from '#/utils/logger/ping_utils'
import { ForegroundServiceManager } from '#/utils/phone/foreground_service_manager'
import { tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { vomoRoomPendantControllerProvider } from './banner/vomo_room_pendant_controller'
import { bigWinOnEntryProvider } from './big_win/game_alert_big_win_controller'
import { roomAnnouncementProvider } from './chat_area/room_announcement'
import { roomChatNewsProvider } from './chat_area/room_chat_news'
import { roomChatDraftProvider, roomMsgProvider } from './chat_area/room_msg'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { sayHello } from './chat_area/say_hello'
import { functionGameControllerProvider } from './function_game/function_game_controller'
import { giftEchoesProvider } from './gift/gift_echoes'
import { roomVehicleControllerProvider } from './gift/room_vehicle_controller'
import { sendGiftMaxNumProvider } from './gift/send_gift_max_num'
import { voiceRoomGiftControllerProvider } from './gift/voice_room_gift_controller'
import { goldenRoomProvider } from './golden_room'
import { luckyBagListProvider } from './lucky_bag/lucky_bag_list'
import { roomLuckyWheelProvider } from './lucky_wheel/room_lucky_wheel'
import { charmStatusProvider, digitalCurrencyControllerProvider } from './mic_area/charm_status'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
} from './mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from './mic_area/room_mic_data_list'
import { roomMicFaceProvider } from './mic_area/room_mic_face'
import { vomoRoomMusicStateControllerProvider } from './music/vomo_room_music_state_controller'
import { roomRocketControllerProvider } from './rocket/room_rocket_controller'
import { roomAdminListProvider, roomOnlineUserCountProvider, roomUserListProvider } from './room_audience'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { roomManagerProvider } from './room_manager'
import { roomModeProvider } from './room_mode'
import { roomOrdersProvider } from './room_orders'
import { roomScreenSilenceListProvider } from './room_screen_silence_list'
import { roomStandingProvider } from './room_standing'
import { RoomState } from './room_state'
import { agoraChannelLifecycleControllerProvider } from './rtc/agora_channel_lifecycle_controller'
import { agoraRtcManagerProvider } from './rtc/agora_rtc_manager'

class Lobby extends record('Lobby', { status: or(int, 0), lobbyType: or(int, 1) }) {}

/** What the page can't show without. It is asked for first. */
const awaited = [roomModeProvider, roomInfoDataProvider, roomMicDataListProvider, charmStatusProvider]
/** What lives as long as the room. Features add theirs. */
const ofThisRoom: readonly ((roomId: string) => Notifier<unknown>)[] = [
  ...awaited,
  longLinkRoomIdHandlerProvider,
  giftEchoesProvider,
  roomIdentifyProvider,
  goldenRoomProvider,
  roomStandingProvider,
  bigWinOnEntryProvider,
  agoraChannelLifecycleControllerProvider,
  roomMicFaceProvider,
  roomOrdersProvider,
  roomOnlineUserCountProvider,
  roomUserListProvider,
  roomAdminListProvider,
  roomAnnouncementProvider,
  roomMsgProvider,
  roomChatNewsProvider,
  roomChatDraftProvider,
  roomScreenSilentProvider,
  functionGameControllerProvider,
  vomoRoomPendantControllerProvider,
  roomRocketControllerProvider,
  luckyBagListProvider,
  roomLuckyWheelProvider,
  roomVehicleControllerProvider,
  voiceRoomGiftControllerProvider,
  vomoRoomMusicStateControllerProvider,
]
/** The same, but without a room of their own. Each room finds them fresh. */
const ofAnyRoom: readonly { (): Notifier<unknown>; invalidate(): void }[] = [
  longLinkRoomHandlerProvider,
  roomMicAreaStateControllerProvider,
  roomMicAreaKeepControllerProvider,
  sendGiftMaxNumProvider,
]
/** The place at which the server offers games in place of the seats. */
const SEATS = 2

/** The live room. While it exists, the user is in it. */
export class VoiceRoomController extends RoomState<void> {
  #wasSubscribed = false

  build(): void {
    const { roomId } = this
    for (const provider of ofAnyRoom) provider.invalidate()
    for (const provider of ofThisRoom) this.onDispose(provider(roomId).listen())
    for (const provider of ofAnyRoom) this.onDispose(provider().listen())
    void ForegroundServiceManager.startForegroundService()
    this.onDispose(() => void ForegroundServiceManager.stopForegroundService())
    this.every(30_000, () => void this.#beat())
    this.onDispose(() => vomoLongLinkDebugService.update({ currentRoomId: '', heartbeatStatus: 'idle' }))
    void this.#beat()
    this.onDispose(longLinkRoomIdHandlerProvider(roomId).listen((isSubscribed) => isSubscribed && this.#onSubscribed()))
    this.onDispose(hasNetworkProvider().listen((hasNetwork) => hasNetwork && this.#checkStay()))
    this.hear('RoomLobbyStatusEvent', Lobby, (lobby) => this.#changeGame(lobby))
    this.hear('RoomMicCharmUpdate', int, (currency) => {
      digitalCurrencyControllerProvider().state = currency
    })
    this.after(2000, () => {
      if (!roomScreenSilentProvider(roomId).state) roomMsgProvider(roomId).sendEnterRoomMsg()
    })
  }

  /** Comes when the page can show. */
  get future(): Promise<unknown> {
    return Promise.allSettled(awaited.map((provider) => provider(this.roomId).future as Promise<unknown>))
  }

  /** Takes the user in, until the result is called. */
  enter(reply: EnterRoomResp, fromUid?: number): Unsubscribe {
    const { identity, digitalCurrency, agoraToken, status, lobbyType, silenceEndTime } = reply
    roomIdentifyProvider(this.roomId).set(identity)
    roomScreenSilentProvider(this.roomId).setSilent(silenceEndTime ?? 0)
    digitalCurrencyControllerProvider().state = digitalCurrency ?? 1
    void this.#showGame(status ?? 0, lobbyType ?? 0)
    longLinkGlobalHandlerProvider.existing()?.stopPlay()
    agoraChannelLifecycleControllerProvider(this.roomId).enterRoom(agoraToken)
    const close = this.listen()
    this.after(2000, () => void sayHello(this.roomId, fromUid))
    if (identity === UserRoomIdentity.owner) void this.#seatOwner()
    if (identity !== UserRoomIdentity.audience) this.onDispose(roomScreenSilenceListProvider().listen())
    return () => {
      vomoRoomMusicStateControllerProvider(this.roomId)
        .closePlayerAction()
        .catch(() => {}) // whoever wants it next can take it over
      void agoraRtcManagerProvider().leaveRoom()
      close()
    }
  }

  /** The user chooses to go. Whoever sits down on the same seat next can be heard. */
  leave(): Promise<void> {
    const seats = roomMicDataListProvider(this.roomId)
    if (seats.mySeat?.isMute) void seats.muteSeat(seats.mySeat.position, false)
    return roomManagerProvider().leaveRoom()
  }

  /** A game that the room offers is open, also without the status. */
  async #showGame(status: number, lobbyType: number) {
    const area = roomMicAreaStateControllerProvider()
    area.set(status, lobbyType)
    const { state } = area
    if (status || !lobbyType || !(await this.#offers(lobbyType))) return
    if (!this.isDisposed && area.state === state) area.set(1, lobbyType)
  }

  /** Whether the game may take the place of the seats. Waits for the list of games, even if that first fails to load. */
  async #offers(lobbyType: number): Promise<boolean> {
    const games = functionGameControllerProvider(this.roomId)
    await games.ensureLoaded().catch(() => {})
    if (!games.value)
      await new Promise<void>((resolve) => {
        const close = games.listen(({ value }) => value && end())
        const end = this.onDispose(() => {
          close()
          resolve()
        })
      })
    return games.isContain(lobbyType, SEATS)
  }

  /** Only a game that the room offers takes the place of the seats. */
  async #changeGame({ status, lobbyType }: Lobby) {
    const isOffered = await this.#offers(lobbyType)
    if (this.isDisposed) return
    if (isOffered) roomMicAreaStateControllerProvider().set(status, lobbyType)
    if (!status) roomMicAreaStateControllerProvider().resetLobbyType()
  }

  async #seatOwner() {
    await this.future
    if (!this.isDisposed) await roomMicDataListProvider(this.roomId).ownerAutoUpMic()
  }

  /** Tells the server that the user is still there. */
  async #beat() {
    const uid = authenticationUIDProvider().value ?? 0
    try {
      const isIn = await ifOnline(() => RoomApi.roomMicHeartbeat(this.roomId, uid))
      if (isIn === false) void this.#checkStay()
      vomoLongLinkDebugService.update({
        currentRoomId: this.roomId,
        heartbeatStatus: 'healthy',
        lastHeartbeatAt: new Date(),
      })
    } catch (error) {
      vomoLongLinkDebugService.update({ currentRoomId: this.roomId, heartbeatStatus: 'failed' })
      Logger.network('long_link_heartbeat_failed', `roomId=${this.roomId}`, error)
      void VomoPingUtils.ping('ping result_postHeartbeat')
    }
  }

  /**
   * Earlier pushes are lost. State objects load again, but not the open game and the currency of the seats: only the
   * response to entering has them, and entering again could take the user off their seat.
   */
  #onSubscribed() {
    void this.#checkStay()
    if (!this.#wasSubscribed) void CommonApi.inRoomSendScreen(this.roomId)
    this.#wasSubscribed = true
  }

  /** The server may have taken the user out without his knowledge. */
  async #checkStay() {
    const isIn = await RoomApi.checkInRoom(this.roomId)
    if (isIn !== false || this.isDisposed || roomManagerProvider().currentRoomID !== this.roomId) return
    void roomManagerProvider().leaveRoom()
    const message = tr('Network abnormality, exited the room.')
    void VomoMessagePopUp.show('', 'one', { message, backDismiss: false, anyPage: true })
  }
}
export const voiceRoomControllerProvider = VoiceRoomController.provider('voiceRoomControllerProvider')
