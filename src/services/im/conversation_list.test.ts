// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { conversationListProvider } from './conversation_list'
import type { ImConversation, ImElement } from './im_sdk'

const card = (type: string, payload: unknown = {}): ImElement => ({
  type: 'custom',
  data: JSON.stringify({ type, payload: JSON.stringify(payload), timestamp: 1 }),
})
const TOO_OLD = '[The current version is too low, please upgrade]'
const titles = { titleEn: 'Coins', titleAr: 'عملات', titleTr: '' }

test.each<[text: string, element: ImElement]>([
  ['Hi', { type: 'text', text: 'Hi' }],
  ['[image]', { type: 'image' }],
  ['', { type: 'other' }],
  ['Room Party', card('shareParty')],
  ['Hello', card('TextIMMsg', { text: 'Hello' })],
  [TOO_OLD, card('TextIMMsg')],
  ['Coins', card('transferAccounts', titles)],
  ['Sent you', card('SystemSendGiftStore', { targetUserId: 1001 })],
  ['You sent', card('SystemSendGiftStore', { targetUserId: 1002 })],
  ['USD Transfer', card('TransferNoticeIMMsg', { digitalCurrency: 3 })],
  ['Invite you to be a host', card('AgentSendsInviteIMMsg', { type: 2 })],
  ['Invite you to be an agent', card('ChannelSendsInviteIMMsg')],
  [TOO_OLD, card('Vip')],
  [TOO_OLD, card('ofLater')],
  [TOO_OLD, card('TransferNoticeIMMsg', null)],
  [TOO_OLD, { type: 'custom', data: 'no JSON' }],
])('the preview of the last message is "%s"', (text, element) => {
  authenticationUIDProvider().value = 1001
  const conversation = { lastMessage: { element } } as ImConversation
  expect(conversationListProvider().getLastMessageShowText(conversation)).toBe(text)
})
