import type { ComponentType, ReactNode } from 'react'
import { ImCustomMessageModel, ImCustomMessageType } from '../../../model/common/im_custom_message'
import { type Field, record, text, type ValueOf } from '../../../model/record'
import { RoomDetailInfo } from '../../../model/room/room_info'
import type { ImMessage } from '../../../services/im/im_sdk'
import { tr } from '../../../utils/translate'
import type { CardProps } from './card'
import { P2PChatShareRoomWidget } from './p2p_chat_share_room_widget'

const card =
  <F extends Field>(payload: F, Card: ComponentType<CardProps<ValueOf<F>>>) =>
  (json: unknown, message: ImMessage): ReactNode => (
    <Card payload={payload.read(json) as ValueOf<F>} message={message} />
  )

class TextPayload extends record('TextPayload', { text }) {}

/** What each kind shows of its payload. A text goes into the sender's bubble. */
const kinds: Partial<Record<ImCustomMessageType, (json: unknown, message: ImMessage) => ReactNode>> = {
  [ImCustomMessageType.textIMMsg]: (json) => TextPayload.fromJson(json).text,
  [ImCustomMessageType.shareRoom]: card(RoomDetailInfo, P2PChatShareRoomWidget),
}

function contentOf(message: ImMessage): ReactNode {
  try {
    const { element } = message
    const { type, payload } = ImCustomMessageModel.fromJson(element.type === 'custom' && JSON.parse(element.data))
    const content = kinds[type]?.(JSON.parse(payload), message)
    if (content !== undefined) return content
  } catch {
    // It comes from another user's phone, and may hold anything.
  }
  return tr('[The current version is too low, please upgrade]')
}

interface Props {
  message: ImMessage
  /** Draws a text in the sender's bubble. */
  text: (text: string) => ReactNode
}

/** A message that is neither text nor picture: a card, or a text where this application has none for it. */
export function P2PChatCustomContent({ message, text }: Props) {
  const content = contentOf(message)
  return typeof content === 'string' ? text(content) : content
}
