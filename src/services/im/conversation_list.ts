import { DigitalCurrency } from '#/model/common/digital_currency'
import { ImCustomMessageModel, ImCustomMessageType } from '#/model/common/im_custom_message'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { isMe } from '#/services/state_manager/authentication_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { AsyncStateObject } from '#/state/state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { im } from './im'
import { byPlace, type ImConversation } from './im_sdk'

const systemAccounts = ['10000', '10001', '10002', '10003']
/** Whether the conversation is with a system account. */
export const isSystem = ({ userID }: ImConversation) => systemAccounts.includes(userID)
const isAuditing = () => deviceDataProvider().state?.isVersionAuditing ?? false

/**
 * The signed-in user's private conversations. Those with system accounts are pinned automatically, and hidden while the
 * server marks this version of the application as being reviewed.
 */
export class ConversationList extends AsyncStateObject<readonly ImConversation[]> {
  async build(): Promise<readonly ImConversation[]> {
    this.onDispose(
      im.on('conversations', (changed) => {
        for (const conversation of changed)
          if (isSystem(conversation) && !conversation.isPinned) im.setPinned(conversation.userID, true).catch(() => {})
        this.patch((list) => merged(list, changed))
      }),
    )
    this.onDispose(
      im.on('unsent', (lastMessage) => {
        const { userID } = lastMessage
        const first = { conversationID: `c2c_${userID}`, userID, isPinned: false, isMuted: false, unreadCount: 0 }
        this.patch((list) => {
          const known = list.find((conversation) => conversation.userID === userID)
          return merged(list, [{ ...first, ...known, lastMessage }])
        })
      }),
    )
    return merged(await im.conversations(), [])
  }

  /** Deletes the conversation with a user and all of its messages. The other user keeps them. */
  async removeConversation(userID: string): Promise<void> {
    await im.deleteConversation(userID)
    this.patch((list) => list.filter((conversation) => conversation.userID !== userID))
  }

  /**
   * Finds conversations by a part of the other user's name or number. Only searches profiles that are already loaded.
   */
  search(text: string): readonly ImConversation[] {
    return (this.value ?? []).filter(({ showName, userID }) => {
      const user = BaseUserInfo.cached(Number(userID))
      return [user?.nick ?? showName, user?.userNo ?? userID].some((known) => `${known ?? ''}`.includes(text))
    })
  }

  async getConversation(userID: string): Promise<ImConversation | undefined> {
    return (await this.future).find((conversation) => conversation.userID === userID)
  }

  /** Returns the text that the chat list shows for the last message. */
  getLastMessageShowText({ lastMessage }: ImConversation): string {
    const element = lastMessage?.element
    if (element?.type === 'image') return tr('[image]')
    if (element?.type === 'custom') return textOfCard(element.data)
    return element?.text ?? ''
  }
}
export const conversationListProvider = ConversationList.provider('conversationListProvider')

function merged(list: readonly ImConversation[], changed: readonly ImConversation[]): readonly ImConversation[] {
  const byID = new Map([...list, ...changed].map((conversation) => [conversation.conversationID, conversation]))
  return [...byID.values()].filter((conversation) => !isAuditing() || !isSystem(conversation)).sort(byPlace)
}

type Payload = Readonly<Record<string, unknown>>
const invitation = ({ type }: Payload) =>
  type === 2
    ? tr('Invite you to be a host')
    : type === 3
      ? tr('Invite you to be a BD')
      : tr('Invite you to be an agent')
const textsOfCards: { readonly [K in ImCustomMessageType]?: (payload: Payload) => unknown } = {
  [ImCustomMessageType.shareRoom]: () => tr('Share Room'),
  [ImCustomMessageType.shareParty]: () => tr('Room Party'),
  [ImCustomMessageType.invitationWhatUp]: () => tr("What's up"),
  [ImCustomMessageType.textIMMsg]: ({ text }) => text,
  [ImCustomMessageType.transferAccounts]: ({ titleAr, titleEn, titleTr, titleId }) =>
    GlobalTextDecoration.toggle(titleAr as string, titleEn as string, { tr: titleTr as string, id: titleId as string }),
  [ImCustomMessageType.systemSendGiftStore]: ({ targetUserId }) =>
    isMe(targetUserId) ? tr('Sent you') : tr('You sent'),
  [ImCustomMessageType.transferNoticeIMMsg]: ({ digitalCurrency }) =>
    digitalCurrency === DigitalCurrency.dollars ? tr('USD Transfer') : tr('Coin Transfer'),
  [ImCustomMessageType.channelSendsInviteIMMsg]: invitation,
  [ImCustomMessageType.agentSendsInviteIMMsg]: invitation,
  [ImCustomMessageType.shareBanner]: () => tr('message'),
  [ImCustomMessageType.shareOfficial]: () => tr('Official Message'),
  [ImCustomMessageType.shareWhatsapp]: () => tr('Share WhatsApp'),
}
/**
 * Returns the text that the chat list shows for a card, such as an invitation. If this version doesn't know the card,
 * the text asks the user to update the application.
 */
function textOfCard(data: string): string {
  try {
    const { type, payload } = ImCustomMessageModel.fromJson(JSON.parse(data))
    const text = textsOfCards[type]?.(JSON.parse(payload))
    if (typeof text === 'string') return text
  } catch {}
  return tr('[The current version is too low, please upgrade]')
}

/** The number of unread private messages. Messages from muted users aren't counted. */
export class ConversationUnreadCount extends AsyncStateObject<number> {
  build(): number | Promise<number> {
    // During an audit, system accounts aren't listed, so they don't count.
    if (isAuditing())
      return (this.watch(conversationListProvider()).value ?? []).reduce((sum, { unreadCount }) => sum + unreadCount, 0)
    this.onDispose(
      im.on('totalUnread', (count) => {
        this.value = count
      }),
    )
    return im.totalUnread()
  }

  /** Marks all messages as read. */
  cleanUnread = (): Promise<void> => im.markRead()
}
export const conversationUnreadCountProvider = ConversationUnreadCount.provider('conversationUnreadCountProvider')
