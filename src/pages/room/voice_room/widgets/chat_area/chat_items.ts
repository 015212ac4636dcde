import type { ComponentType } from 'react'
import type { RoomScreenMsg } from '../../../../../model/room/room_chat'
import { VomoChatBigFaceMsgItem } from './vomo_chat_big_face_msg_item'
import {
  ChatSystemClearMsgItem,
  VomoChatSystemTextMsgItem,
  VomoEnterRoomMsaItem,
} from './vomo_chat_system_text_msg_item'
import { VomoChatTextEnterRoomMsgItem, VomoChatTextMsgItem } from './vomo_chat_text_msg_item'

export interface ChatItemProps {
  roomId: string
  message: RoomScreenMsg
}

/** How the chat shows each event. Others don't show. */
export const chatItems: ReadonlyMap<string, ComponentType<ChatItemProps>> = new Map([
  ['RoomScreenMessageEvent', VomoChatTextMsgItem],
  ['RoomScreenEnterRoomMessageEvent', VomoChatTextEnterRoomMsgItem],
  ['RoomScreenExpressionEvent', VomoChatBigFaceMsgItem],
  ['RoomScreenSystemNoticeEvent', VomoChatSystemTextMsgItem],
  ['CustomPublicScreenMsg', VomoChatSystemTextMsgItem],
  ['inRoomWelcomeContentEvent', VomoEnterRoomMsaItem],
  ['RoomScreenSystemClear', ChatSystemClearMsgItem],
])
