import type { ComponentType } from 'react'
import type { RoomScreenMsg } from '#/model/room/room_chat'
import {
  VomoChatRocketMsgItem,
  VomoChatRocketPrizeMsgItem,
} from '#/pages/room/voice_room/widgets/rocket/vomo_chat_rocket_msg_item'
import { LuckyBagMsgReceiveItem, VomoLuckyBagMsgSenderItem } from './lucky_bag_msg_items'
import { LuckyWheelCloseMsgItem, LuckyWheelStarMsgItem } from './lucky_wheel_msg_items'
import { VomoChatBigFaceMsgItem } from './vomo_chat_big_face_msg_item'
import { VomoChatGiftMsgItem } from './vomo_chat_gift_msg_item'
import { VomoChatPartyMsgItem } from './vomo_chat_party_msg_item'
import {
  ChatSystemClearMsgItem,
  VomoChatSystemTextMsgItem,
  VomoEnterRoomMsaItem,
} from './vomo_chat_system_text_msg_item'
import { VomoChatTextEnterRoomMsgItem, VomoChatTextMsgItem } from './vomo_chat_text_msg_item'
import { VomoImageItem } from './vomo_image_item'

export interface ChatItemProps {
  roomId: string
  message: RoomScreenMsg
}

/** The view for each type of chat message. Types without a view are not shown in the chat. */
export const chatItems: ReadonlyMap<string, ComponentType<ChatItemProps>> = new Map([
  ['RoomScreenMessageEvent', VomoChatTextMsgItem],
  ['RoomScreenEnterRoomMessageEvent', VomoChatTextEnterRoomMsgItem],
  ['RoomScreenExpressionEvent', VomoChatBigFaceMsgItem],
  ['RoomScreenSystemNoticeEvent', VomoChatSystemTextMsgItem],
  ['CustomPublicScreenMsg', VomoChatSystemTextMsgItem],
  ['inRoomWelcomeContentEvent', VomoEnterRoomMsaItem],
  ['RoomScreenSystemClear', ChatSystemClearMsgItem],
  ['RoomScreenImageEvent', VomoImageItem],
  ['RoomSendGiftPublicScreenEvent', VomoChatGiftMsgItem],
  ['RoomPartyEvent', VomoChatPartyMsgItem],
  ['RoomScreenLuckyBagSendEvent', VomoLuckyBagMsgSenderItem],
  ['RoomScreenLuckyBagReciveEvent', LuckyBagMsgReceiveItem],
  ['LuckyWheelStartContent', LuckyWheelStarMsgItem],
  ['LuckyWheelCancelContent', LuckyWheelCloseMsgItem],
  ['RoomBigRocketStatusEvent', VomoChatRocketMsgItem],
  ['RoomBigRocketPrizeEvent', VomoChatRocketPrizeMsgItem],
])
