import { GamePartyModel } from '../../model/home/game_party'
import type { LongLinkMsg } from '../../model/long_link/long_link_msg'
import { int, opt, or, record, text } from '../../model/record'
import { RoomPublicScreenMsg, RoomScreenMsg } from '../../model/room/room_chat'
import { RoomInfo, RoomUserTopInfo, UserRoomIdentity } from '../../model/room/room_info'
import { RoomMicListModel } from '../../model/room/room_mic'
import {
  RoomClearnModel,
  RoomKickModel,
  RoomUpdateInfoMsg,
  RoomUserIdentityUpdateModel,
} from '../../model/room/room_push'
import { router } from '../../router/app_router'
import { VoiceRoomPageRoute } from '../../router/routes'
import { trName } from '../../utils/global_text_decoration'
import { tr } from '../../utils/translate'
import { faceListDataProProvider } from '../../widgets/emoji_picker/emoji_provider'
import { VomoGeneralDialog } from '../../widgets/vomo_general_dialog'
import { roomMsgProvider } from '../room_manager/chat_area/room_msg'
import { roomScreenSilentProvider } from '../room_manager/chat_area/room_screen_silent'
import { functionGameControllerProvider } from '../room_manager/function_game/function_game_controller'
import { roomMicAreaStateControllerProvider } from '../room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '../room_manager/mic_area/room_mic_data_list'
import { roomMicSeatControllerProvider } from '../room_manager/mic_area/room_mic_seat_controller'
import {
  roomAdminListProvider,
  roomOnlineUserCountProvider,
  roomUserRankListProvider,
} from '../room_manager/room_audience'
import { showKickedOut } from '../room_manager/room_door'
import { roomIdentifyProvider } from '../room_manager/room_identify'
import { roomInfoDataProvider } from '../room_manager/room_info_data'
import { roomManagerProvider } from '../room_manager/room_manager'
import { digitalCurrencyControllerProvider } from '../room_manager/room_values'
import { authenticationUIDProvider } from '../state_manager/authentication_state'
import { jsonText, LongLinkHandler } from './long_link_handler'

/** Characters of a text. Many more would keep a phone busy for minutes. */
const LONGEST = 10_000

/** Their message is a text to be read. */
const chatEvents = [
  'RoomScreenMessageEvent',
  'RoomScreenEnterRoomMessageEvent',
  'RoomScreenSystemNoticeEvent',
  'RoomScreenLuckyBagSendEvent',
  'RoomScreenLuckyBagReciveEvent',
]

class Silence extends record('Silence', { eventType: or(int, 0), uid: opt(int), endTime: or(int, 0) }) {}
class Invitation extends record('Invitation', { uid: int, nick: or(text, '') }) {}
class Lobby extends record('Lobby', { status: or(int, 0), lobbyType: or(int, 1) }) {}
class SeatLoss extends record('SeatLoss', { uid: opt(int), hint: opt(text) }) {}

const isMe = (uid: unknown) => !!uid && uid === authenticationUIDProvider().value

/** Some pushes are for the listed users only. */
const isNamed = ({ ids }: LongLinkMsg) => ids?.includes(`${authenticationUIDProvider().value}`) ?? false
const isForMe = (message: LongLinkMsg) =>
  message.toType === 'EXCLUDE_OTHER' ? isNamed(message) : message.toType !== 'EXCLUDE_ONESELF'

/** The channel of one room, with what its pushes change in the room's objects. Features add subscribers of their own. */
export class LongLinkRoomIdHandler extends LongLinkHandler {
  constructor(readonly roomId: string) {
    super()
    this.#hearChat()
    this.#hearRoom()
    this.#hearUser()
  }

  protected get channel(): string {
    return `room:${this.roomId}`
  }

  #post(item: RoomScreenMsg, { msgId: msgID }: LongLinkMsg) {
    roomMsgProvider(this.roomId).addMsg(item.copyWith({ msgID }))
  }

  /** Who sits shows a face there, too. Games need a player of their own. */
  #showFace({ from, msg }: RoomScreenMsg, { msgId }: LongLinkMsg) {
    const seat = roomMicDataListProvider(this.roomId).findMicById(from?.uid)
    const face = faceListDataProProvider().find(msg)
    if (seat && msgId && face && !face.isGame)
      roomMicSeatControllerProvider.existing(this.roomId, seat.position)?.addFace(msgId, face)
  }

  #hearChat() {
    for (const event of chatEvents)
      this.on(event, RoomScreenMsg, (item, message) => {
        if (isForMe(message)) this.#post(item.copyWith({ msg: item.msg.slice(0, LONGEST) }), message)
      })
    this.on('inRoomWelcomeContentEvent', RoomScreenMsg, (item, message) => this.#post(item, message))
    this.on('RoomScreenExpressionEvent', RoomScreenMsg, (item, message) => {
      this.#post(item, message)
      this.#showFace(item, message)
    })
    this.on('RoomSendGiftPublicScreenEvent', jsonText(RoomScreenMsg), (item, message) => this.#post(item, message))
    this.on('RoomScreenImageEvent', RoomScreenMsg, (item, message) => {
      if (isForMe(message) && !isMe(item.from?.uid)) this.#post(item, message)
    })
    this.on('CustomPublicScreenMsg', RoomPublicScreenMsg, ({ event: eventId, textMap, data }, message) => {
      this.#post(new RoomScreenMsg({ msg: trName(textMap), event: message.event, eventId, data }), message)
    })
    this.on('RoomPartyEvent', jsonText(GamePartyModel), (party, message) => {
      if (message.toType !== 'EXCLUDE_OTHER' || !isNamed(message)) return
      const msg = JSON.stringify(party)
      this.#post(new RoomScreenMsg({ msg, event: message.event, targetUid: `${party.uid}`, data: msg }), message)
    })
    this.on('RoomScreenSystemClear', RoomClearnModel, (clear, message) => {
      roomMsgProvider(this.roomId).refresh()
      const msg = JSON.stringify(clear)
      this.#post(new RoomScreenMsg({ msg, event: message.event, targetUid: `${clear.uid}` }), message)
    })
  }

  #hearRoom() {
    const { roomId } = this
    this.on('RoomMicUpdateEvent', RoomMicListModel, ({ micListInfo }) =>
      roomMicDataListProvider(roomId).refresh(micListInfo),
    )
    this.on('RoomConfigUpdateEvent', RoomUpdateInfoMsg, (message) =>
      roomInfoDataProvider(roomId).updateRoomInfo(message),
    )
    this.on('RoomInfoUpdateEvent', RoomInfo, () => roomInfoDataProvider(roomId).refresh())
    this.on('RoomAudienceUpdateEvent', RoomUserTopInfo, (top) => {
      roomOnlineUserCountProvider(roomId).state = top.audienceCount
      roomUserRankListProvider.existing(roomId)?.editInfo(top)
    })
    this.on('RoomLobbyStatusEvent', Lobby, async ({ status, lobbyType }) => {
      const isOffered = await functionGameControllerProvider(roomId).hasLobby(lobbyType)
      if (this.isDisposed) return
      if (isOffered) roomMicAreaStateControllerProvider().set(status, lobbyType)
      if (!status) roomMicAreaStateControllerProvider().resetLobbyType()
    })
    this.on('RoomMicCharmUpdate', int, (currency) => {
      digitalCurrencyControllerProvider().state = currency
    })
  }

  #hearUser() {
    const { roomId } = this
    this.on('RoomKickOutEvent', RoomKickModel, ({ roomId, from, msg }) => {
      if (roomId !== roomManagerProvider().currentRoomID || !isMe(from?.uid)) return
      void roomManagerProvider().leaveRoom()
      showKickedOut(msg)
    })
    this.on('RoomMicInviteUpEvent', Invitation, async ({ uid, nick }) => {
      const isInRoom = router.fullPath === VoiceRoomPageRoute.path && router.currentRoutePath !== 'me-homepage'
      if (!isMe(uid) || !isInRoom) return
      const headline = tr('{} invites you to take the mic', nick)
      if (await VomoGeneralDialog.ask({ headline, confirm: tr('Accept'), cancel: tr('Ignore') }))
        await roomMicDataListProvider(roomId).upMicLeisureMic()
    })
    this.on('RoomMicKickOutEvent', SeatLoss, ({ uid }) => {
      if (isMe(uid)) inform(tr('Kick out of Mic'), tr('You have been kicked out of the Mic'))
    })
    this.on('AdjustRoomMicKickOutEvent', SeatLoss, ({ uid, hint }) => {
      const reason = hint ?? tr('Due to change the mic layout, you have been kicked out of the Mic')
      if (isMe(uid)) inform(tr('Notice'), reason)
    })
    this.on('RoomIdentityUpdateEvent', RoomUserIdentityUpdateModel, ({ uid, roomIdentity, authorityNick }) => {
      roomAdminListProvider(roomId).refresh()
      if (!isMe(uid)) return
      const { audience, manager, owner } = UserRoomIdentity
      const identity = { 1000: manager, 2000: owner }[roomIdentity] ?? audience
      roomIdentifyProvider(roomId).set(identity)
      inform(
        authorityNick ?? 'house-owner',
        identity === audience ? tr('has removed you as room admin') : tr('has set you as the room admin'),
      )
    })
    this.on('RoomUserPublicScreenSilenceUpdate', Silence, ({ eventType, uid, endTime }) => {
      if (!isMe(uid)) return
      const silent = roomScreenSilentProvider(roomId)
      silent.setSilent(eventType === 2 ? 0 : endTime)
      if (eventType === 1) silent.tell()
    })
  }
}
export const longLinkRoomIdHandlerProvider = LongLinkRoomIdHandler.provider('longLinkRoomIdHandlerProvider')

const inform = (headline: string, desc: string) =>
  VomoGeneralDialog.ask({ headline, desc, confirm: tr('OK'), cancel: '', buttonAxis: 'vertical', anyPage: true })
