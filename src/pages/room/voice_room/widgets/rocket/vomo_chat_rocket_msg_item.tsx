import type { ChatItemProps } from '../chat_area/chat_items'

/** In the chat: the rocket is about to start. */
export function VomoChatRocketMsgItem(_: ChatItemProps) {
  return null
}

/** In the chat: the rocket has started, and who won. */
export function VomoChatRocketPrizeMsgItem(_: ChatItemProps) {
  return null
}
