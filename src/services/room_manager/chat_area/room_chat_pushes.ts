import { GamePartyModel } from '#/model/home/game_party'
import type { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { anyJson } from '#/model/record'
import type { RocketGameModel } from '#/model/room/rocket_game'
import { RoomPublicScreenMsg, RoomScreenMsg } from '#/model/room/room_chat'
import { RoomClearnModel } from '#/model/room/room_push'
import { canShowPrizeNotification, isForMe, isOnlyForMe } from '#/services/long_link/addressee'
import { RocketPush } from '#/services/room_manager/rocket/room_rocket_controller'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { trName } from '#/utils/global_text_decoration'
import { roomMsgProvider } from './room_msg'

/** Longer chat messages are cut to this number of characters. A huge text could block the phone for minutes. */
const LONGEST = 10_000

/**
 * Events with a text from a user or the server. `isForMe` checks their pushes, which may be meant for certain users
 * only.
 */
const textEvents = [
  'RoomScreenMessageEvent',
  'RoomScreenEnterRoomMessageEvent',
  'RoomScreenSystemNoticeEvent',
  'RoomScreenLuckyBagSendEvent',
  'RoomScreenLuckyBagReciveEvent',
]

const itemEvents = [
  'inRoomWelcomeContentEvent',
  'RoomScreenExpressionEvent',
  'LuckyWheelStartContent',
  'LuckyWheelCancelContent',
]

/** Adds a message to the room's chat when the server pushes one, and empties the chat after a push that demands it. */
export class RoomChatPushes extends RoomState<void> {
  build(): void {
    for (const event of textEvents)
      this.onPush(event, RoomScreenMsg, (item, message) => {
        if (isForMe(message)) this.#post(item.copyWith({ msg: item.msg.slice(0, LONGEST) }), message)
      })
    for (const event of itemEvents) this.onPush(event, RoomScreenMsg, (item, message) => this.#post(item, message))
    this.onPush('RoomSendGiftPublicScreenEvent', RoomScreenMsg, (item, message) => this.#post(item, message))
    this.onPush('RoomScreenImageEvent', RoomScreenMsg, (item, message) => {
      if (isForMe(message) && !isMe(item.from?.uid)) this.#post(item, message)
    })
    this.onPush('CustomPublicScreenMsg', RoomPublicScreenMsg, ({ event: eventId, textMap, data }, message) => {
      this.#post(new RoomScreenMsg({ msg: trName(textMap), event: message.event, eventId, data }), message)
    })
    this.onPush('RoomPartyEvent', GamePartyModel, (party, message) => {
      const msg = JSON.stringify(party)
      if (isOnlyForMe(message))
        this.#post(new RoomScreenMsg({ msg, event: message.event, targetUid: `${party.uid}`, data: msg }), message)
    })
    this.#onRocketPush('RoomBigRocketStatusEvent', (rocket) => rocket.isAboutToStart)
    this.#onRocketPush('RoomBigRocketPrizeEvent', canShowPrizeNotification)
    this.onPush('RoomScreenSystemClear', anyJson, () => roomMsgProvider(this.roomId).refresh())
    this.onPush('RoomScreenSystemClear', RoomClearnModel, (clear, message) => {
      const msg = JSON.stringify(clear)
      this.#post(new RoomScreenMsg({ msg, event: message.event, targetUid: `${clear.uid}` }), message)
    })
  }

  #onRocketPush(event: string, isNews: (rocket: RocketGameModel) => boolean) {
    this.onPush(event, RocketPush, ({ msg: rocket }, message) => {
      if (deviceDataProvider().state?.isVersionAuditing || !isNews(rocket)) return
      this.#post(new RoomScreenMsg({ msg: '', event, data: rocket }), message)
    })
  }

  #post(item: RoomScreenMsg, { msgId: msgID }: LongLinkMsg) {
    roomMsgProvider(this.roomId).addMsg(item.copyWith({ msgID }))
  }
}
export const roomChatPushesProvider = RoomChatPushes.provider('roomChatPushesProvider')
