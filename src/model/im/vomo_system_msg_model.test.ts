import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ImMessage } from '#/services/im/im_sdk'
import { Language, translation } from '#/utils/translate'
import { customMsgModel, VomoSystemMsgType } from './vomo_system_msg_model'

const now = Date.UTC(2026, 0, 15, 12) / 1000
beforeEach(() => void vi.useFakeTimers({ now: now * 1000 }))
afterEach(() => {
  vi.useRealTimers()
  translation.state = { language: Language.en, texts: {} }
})

const read = (data: string) => customMsgModel({ timestamp: now - 60, element: { type: 'custom', data } } as ImMessage)
const readKind = (type: unknown, payload: unknown) =>
  read(JSON.stringify({ timestamp: now - 7200, type, payload: JSON.stringify(payload) }))!

const ben = { uid: 1002, nick: 'Ben', gender: 1 }
const titleMap = { en: 'Hello', ar: 'أهلا', tr: 'Merhaba', id: '' }
const currency = { digitalCurrency: 1, num: 5 }

/** Columns: type, payload, name of the field with the content, text in the list of chats, whether "{}" is valid. */
test.each<[keyof typeof VomoSystemMsgType, object, string, string, boolean]>([
  ['rewardPackSendIMMsg', { enTitle: 'For you', text: '', linkUrl: '', list: [] }, 'rewardPack', 'For you', false],
  ['purseTransferAccounts', { ...currency, title: 'Received' }, 'purseTransferAccounts', 'Received', false],
  ['systemComplexIMMsg', { titleMap }, 'systemComplex', 'Hello', true],
  ['inviteActiveMsg', { userInfo: ben, event: 1 }, 'inviteFriend', 'Release Friend Relationship', true],
  ['inviteActiveMsg', { userInfo: ben, event: 7 }, 'inviteFriend', 'Activate friends', true],
  [
    'transferAccounts',
    { ...currency, titleEn: 'Transfer', titleAr: '', uid: 1, remark: '', operationTimestamp: 0 },
    'transferAccounts',
    'Transfer',
    false,
  ],
  [
    'aristocracyMsg',
    { titleMap, type: 3, linkUrl: '', aristocracyInfo: { aristocracyId: 1, iconUrl: '', day: 1 } },
    'aristocracy',
    'You have a new message',
    true,
  ],
  ['vip', { titleMap, type: 1 }, 'vip', 'Hello', true],
  ['privatePhoto', { titleMap, linkUrl: '' }, 'privatePhoto', 'You have a new message', true],
  [
    'invitationNoticeMsg',
    { userBaseInfoDTO: ben, type: 3, interactionType: 1, interactionId: 7 },
    'invitationNotice',
    '@You',
    true,
  ],
  ['agentSendsVerificationCodeIMMsg', { code: '12' }, 'agentSendsVerificationCode', 'You have a new message', true],
  ['agentSendsInviteIMMsg', { id: 5 }, 'agentSendsInvite', 'You have a new message', true],
])('a message of the type %s is read', (kind, payload, field, preview, canBeEmpty) => {
  const type = VomoSystemMsgType[kind]
  const message = readKind(type, payload)
  expect(message).toMatchObject({ type, [field]: payload })
  expect(message.getLatestSystemMessage()).toBe(preview)

  const empty = readKind(type, {})
  expect(empty).toMatchObject({ type: canBeEmpty ? type : 'none', [field]: null })
  if (!canBeEmpty) expect(readKind(type, { ...payload, num: null, list: null }).type).toBe('none')
  expect(readKind(type, [payload]).type).toBe('none')
  expect(readKind(type, null)).toMatchObject({ type, [field]: null })
})

test.each([
  ['{"timestamp":1000000000,"type":"vip","payload":"{}"}', 1e9],
  ['{"timestamp":1000000000,"type":"Vip","payload":{}}', 1e9],
  ['{"timestamp":1000000000,"type":"Vip","payload":"{"}', 1e9],
  ['{"timestamp":"soon","type":"Vip","payload":"{}"}', now - 60],
  ['{"type":"Vip"}', now - 60],
  ['{"type"', now - 60],
  ['null', now - 60],
])('an unreadable message keeps its time: %s', (data, timestamp) => {
  const message = read(data)!
  expect(message).toMatchObject({ type: 'none', timestamp })
  expect(message.getLatestSystemMessage()).toBe('You have a new message')
})

test('a message without data is not a system message', () => expect(read('')).toBeUndefined())

test('the list of chats shows the title in the language of the user, or else in English (except for Arabic)', () => {
  const titleIn = (language: Language, titleMap: object) => {
    translation.state = { language, texts: {} }
    return readKind(VomoSystemMsgType.vip, { titleMap, type: 3 }).getLatestSystemMessage()
  }
  expect(titleIn('tr', titleMap)).toBe('Merhaba')
  expect(titleIn('id', titleMap)).toBe('Hello')
  expect(titleIn('ar', { en: 'Hello', ar: '' })).toBe('')
})
