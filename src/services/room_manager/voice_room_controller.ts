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
import { roomChatPushesProvider } from './chat_area/room_chat_pushes'
import { roomChatDraftProvider, roomMsgProvider } from './chat_area/room_msg'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { sayHello } from './chat_area/say_hello'
import { functionGameControllerProvider } from './function_game/function_game_controller'
import { outdatedGiftsProvider } from './gift/outdated_gifts'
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
import { ownRoomStatusProvider } from './own_room_status'
import { roomRocketControllerProvider } from './rocket/room_rocket_controller'
import { roomAdminListProvider, roomOnlineUserCountProvider } from './room_audience'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { roomManagerProvider } from './room_manager'
import { roomModeProvider } from './room_mode'
import { roomModerationProvider } from './room_moderation'
import { roomScreenSilenceListProvider } from './room_screen_silence_list'
import { RoomState } from './room_state'
import { agoraChannelLifecycleControllerProvider } from './rtc/agora_channel_lifecycle_controller'
import { agoraRtcManagerProvider } from './rtc/agora_rtc_manager'

class Lobby extends record('Lobby', { status: or(int, 0), lobbyType: or(int, 1) }) {}

/** Data for which the room page waits, but not longer than a second. It is requested before everything else. */
const neededByPage = [roomModeProvider, roomInfoDataProvider, roomMicDataListProvider, charmStatusProvider]
/** Objects that are kept alive while the user is in the room. Features add theirs here. */
const keptForThisRoom: readonly ((roomId: string) => Notifier<unknown>)[] = [
  ...neededByPage,
  longLinkRoomIdHandlerProvider,
  outdatedGiftsProvider,
  roomIdentifyProvider,
  goldenRoomProvider,
  ownRoomStatusProvider,
  bigWinOnEntryProvider,
  agoraChannelLifecycleControllerProvider,
  roomMicFaceProvider,
  roomModerationProvider,
  roomOnlineUserCountProvider,
  roomAdminListProvider,
  roomAnnouncementProvider,
  roomMsgProvider,
  roomChatPushesProvider,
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
/**
 * Objects that are shared by all rooms. They are rebuilt when the user enters a room, and kept alive until they leave
 * it.
 */
const keptForAnyRoom: readonly { (): Notifier<unknown>; invalidate(): void }[] = [
  longLinkRoomHandlerProvider,
  roomMicAreaStateControllerProvider,
  roomMicAreaKeepControllerProvider,
  sendGiftMaxNumProvider,
]
/**
 * The server's number for the part of a room with the seats. Only games that it offers at this position can replace the
 * seats.
 */
const SEATS = 2

/** Runs a room while the user is in it: keeps its state objects alive, sends heartbeats, and handles the voice. */
export class VoiceRoomController extends RoomState<void> {
  #wasSubscribed = false

  build(): void {
    const { roomId } = this
    for (const provider of keptForAnyRoom) provider.invalidate()
    for (const provider of keptForThisRoom) this.onDispose(provider(roomId).listen())
    for (const provider of keptForAnyRoom) this.onDispose(provider().listen())
    void ForegroundServiceManager.startForegroundService()
    this.onDispose(() => void ForegroundServiceManager.stopForegroundService())
    this.every(30_000, () => void this.#sendHeartbeat())
    this.onDispose(() => vomoLongLinkDebugService.update({ currentRoomId: '', heartbeatStatus: 'idle' }))
    void this.#sendHeartbeat()
    this.onDispose(longLinkRoomIdHandlerProvider(roomId).listen((isSubscribed) => isSubscribed && this.#onSubscribed()))
    this.onDispose(hasNetworkProvider().listen((hasNetwork) => hasNetwork && this.#checkStay()))
    this.onPush('RoomLobbyStatusEvent', Lobby, (lobby) => this.#changeGame(lobby))
    this.onPush('RoomMicCharmUpdate', int, (currency) => {
      digitalCurrencyControllerProvider().state = currency
    })
    this.after(2000, () => {
      if (!roomScreenSilentProvider(roomId).state) roomMsgProvider(roomId).sendEnterRoomMsg()
    })
  }

  /** Resolves when all data for the room page has been loaded or has failed to load. Never rejects. */
  get future(): Promise<unknown> {
    return Promise.allSettled(neededByPage.map((provider) => provider(this.roomId).future as Promise<unknown>))
  }

  /**
   * Applies the server's response to entering the room, and connects the voice. Returns a function that disconnects it
   * and releases the state of the room.
   */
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
        .catch(() => {}) // the next user can take the player over
      void agoraRtcManagerProvider().leaveRoom()
      close()
    }
  }

  /** Leaves the room when the user wants to. Unmutes their seat first, so that the next user on it can be heard. */
  leave(): Promise<void> {
    const seats = roomMicDataListProvider(this.roomId)
    if (seats.mySeat?.isMute) void seats.muteSeat(seats.mySeat.position, false)
    return roomManagerProvider().leaveRoom()
  }

  /**
   * Shows the room's game in place of the seats if it is open. If `status` is 0, the server may not know that: the game
   * counts as open if the server offers it there.
   */
  async #showGame(status: number, lobbyType: number) {
    const area = roomMicAreaStateControllerProvider()
    area.set(status, lobbyType)
    const { state } = area
    if (status || !lobbyType || !(await this.#offers(lobbyType))) return
    if (!this.isDisposed && area.state === state) area.set(1, lobbyType)
  }

  /**
   * Returns whether the server offers the game in place of the seats. Waits for the list of games, even if that first
   * fails to load.
   */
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

  /** Opens or closes a game after a push. Games that the room doesn't offer are ignored. */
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

  /**
   * Sends a heartbeat, so that the server keeps the user in the room. If the server has already removed them, closes
   * the room.
   */
  async #sendHeartbeat() {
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
   * Called each time the room's channel is subscribed. State objects reload by themselves then, except for the open
   * game and the currency of the seats: only the response to entering has them, and entering again could take the user
   * off their seat.
   */
  #onSubscribed() {
    void this.#checkStay()
    if (!this.#wasSubscribed) void CommonApi.inRoomSendScreen(this.roomId)
    this.#wasSubscribed = true
  }

  /**
   * Leaves the room if the server has already removed the user, for example while the connection was lost. A dialog
   * tells them.
   */
  async #checkStay() {
    const isIn = await RoomApi.checkInRoom(this.roomId)
    if (isIn !== false || this.isDisposed || roomManagerProvider().currentRoomID !== this.roomId) return
    void roomManagerProvider().leaveRoom()
    const message = tr('Network abnormality, exited the room.')
    void VomoMessagePopUp.show('', 'one', { message, backDismiss: false, anyPage: true })
  }
}
export const voiceRoomControllerProvider = VoiceRoomController.provider('voiceRoomControllerProvider')
