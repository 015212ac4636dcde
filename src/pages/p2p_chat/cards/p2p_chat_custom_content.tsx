import type { ComponentType, ReactNode } from 'react'
import { ImCustomMessageModel, ImCustomMessageType } from '#/model/common/im_custom_message'
import { ImDynamicWhatUpModel } from '#/model/dynamic/dynamic_list'
import { GamePartyModel } from '#/model/home/game_party'
import { TransferAccountsModel } from '#/model/im/system_msg'
import { type Field, record, text, type ValueOf } from '#/model/record'
import { RoomDetailInfo } from '#/model/room/room_info'
import type { ImMessage } from '#/services/im/im_sdk'
import { readJson } from '#/utils/read_json'
import { tr } from '#/utils/translate'
import type { CardProps } from './card'
import { Invitation } from './invitation_status'
import { P2PChatInviteWidget } from './p2p_chat_invite_widget'
import {
  Contact,
  OfficialNotice,
  P2PChatShareBannerWidget,
  P2PChatShareOfficialWidget,
  P2PChatShareWhatsappWidget,
  SharedBanner,
} from './p2p_chat_link_widgets'
import { P2PChatSendStoreWidget, StoreGift } from './p2p_chat_send_store_widget'
import { P2PChatSharePartyWidget } from './p2p_chat_share_party_widget'
import { P2PChatShareRoomWidget } from './p2p_chat_share_room_widget'
import { P2PChatTransferNoticeWidget, TransferNotice } from './p2p_chat_transfer_notice_widget'
import { P2PChatWhatUpWidget } from './p2p_chat_what_up_widget'
import { TransferAccountsMsgWidget } from './transfer_accounts_msg_widget'

const card =
  <F extends Field>(payload: F, Card: ComponentType<CardProps<ValueOf<F>>>) =>
  (json: unknown, message: ImMessage): ReactNode => (
    <Card payload={payload.read(json) as ValueOf<F>} message={message} />
  )

class TextPayload extends record('TextPayload', { text }) {}

/** Renders the payload of each message type. A returned string is shown in the sender's chat bubble. */
const kinds: Partial<Record<ImCustomMessageType, (json: unknown, message: ImMessage) => ReactNode>> = {
  [ImCustomMessageType.textIMMsg]: (json) => TextPayload.fromJson(json).text,
  [ImCustomMessageType.shareRoom]: card(RoomDetailInfo, P2PChatShareRoomWidget),
  [ImCustomMessageType.shareParty]: card(GamePartyModel, P2PChatSharePartyWidget),
  [ImCustomMessageType.invitationWhatUp]: card(ImDynamicWhatUpModel, P2PChatWhatUpWidget),
  [ImCustomMessageType.shareWhatsapp]: card(Contact, P2PChatShareWhatsappWidget),
  [ImCustomMessageType.shareBanner]: card(SharedBanner, P2PChatShareBannerWidget),
  [ImCustomMessageType.shareOfficial]: card(OfficialNotice, P2PChatShareOfficialWidget),
  [ImCustomMessageType.channelSendsInviteIMMsg]: card(Invitation, P2PChatInviteWidget),
  [ImCustomMessageType.agentSendsInviteIMMsg]: card(Invitation, P2PChatInviteWidget),
  [ImCustomMessageType.transferNoticeIMMsg]: card(TransferNotice, P2PChatTransferNoticeWidget),
  [ImCustomMessageType.transferAccounts]: card(TransferAccountsModel, TransferAccountsMsgWidget),
  [ImCustomMessageType.systemSendGiftStore]: card(StoreGift, P2PChatSendStoreWidget),
}

function contentOf(message: ImMessage): ReactNode {
  try {
    const { element } = message
    const { type, payload } = ImCustomMessageModel.fromJson(element.type === 'custom' && readJson(element.data))
    const content = kinds[type]?.(readJson(payload), message)
    if (content !== undefined) return content
  } catch {
    // The message comes from another user's phone and may be invalid.
  }
  return tr('[The current version is too low, please upgrade]')
}

interface Props {
  message: ImMessage
  /** Renders a text in the sender's chat bubble. */
  text: (text: string) => ReactNode
}

/** Shows a custom message as a card. If this version can't read it, shows a text that asks for an upgrade. */
export function P2PChatCustomContent({ message, text }: Props) {
  const content = contentOf(message)
  return typeof content === 'string' ? text(content) : content
}
