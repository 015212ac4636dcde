// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { envProd } from '#/config/env_prod'
import { formatString } from '#/extension/ex_date'
import { GamePartyModel } from '#/model/home/game_party'
import { UserPurseDetialRequest } from '#/model/me/purse'
import { router } from '#/router/app_router'
import { HomeApi } from '#/services/api/home_api'
import { UserApi } from '#/services/api/user_api'
import type { ImMessage } from '#/services/im/im_sdk'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import english from '#/translations/en.json'
import { LinkHandle } from '#/utils/links/link_handle'
import { translation } from '#/utils/translate'
import { P2PChatCustomContent } from './p2p_chat_custom_content'

const NOTICE = '"[The current version is too low, please upgrade]"'
const user = { uid: 1002, userNo: 2, nick: 'Ben', avatar: '', gender: 1, countryCode: 'SA', tagPicInfos: [] }
const room = {
  ...{ roomId: '500', roomUid: 1001, roomNo: 500, title: 'Jazz', roomTypeValue: 1, roomDesc: '', roomLock: false },
  ...{ roomPasswd: '', quickWelcomeStr: '', isFollow: false, country: 'SA', roomGiftWeekVal: 0 },
}
const party = {
  ...{ uid: 1003, roomId: '502', picUrl: '', topic: 'Quiz', duration: 60, status: 3, partyId: 8 },
  ...{ beginTime: '2026-01-01 10:00:00', endTime: '2026-01-01 11:00:00', createTime: '', updateTime: '' },
  ...{ subscribeNum: 5, onlineNum: 2, enable: 1, createUserInfo: user, cancle: false, isSubscribe: false },
  ...{ partyTags: [], subscribeUserList: [] },
}
const moment = {
  ...{ id: 12, uid: 1002, targets: '', status: 1, type: 1, context: '', material: 'a.webp' },
  ...{ longitude: 1, latitude: 1, address: '' },
}
const transfer = {
  ...{ titleAr: '', titleEn: '', uid: 1001, digitalCurrency: 4, num: 20, remark: 'For you & me' },
  operationTimestamp: +new Date(2024, 0, 31, 13, 5, 9),
}
const invitation = { id: 7, channel: 5, type: 3, uid: 1002, expirationTime: 4e12 }
const texts = (en: string) => ({ en, ar: '' })
translation.state = { language: 'en', texts: { '{} Days': english['{} Days'] } }

let root: Root
/** The pages, rooms and sheets that were opened by taps. */
let opened: unknown[]
beforeEach(() => {
  const observer = class {
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', observer) // jsdom has none
  root = createRoot(document.body.appendChild(document.createElement('div')))
  opened = []
  for (const way of ['push', 'go'] as const)
    vi.spyOn(router, way).mockImplementation((to: unknown) => void opened.push(decodeURIComponent(`${to}`)) as never)
  vi.spyOn(roomManagerProvider(), 'tryEnterRoom').mockImplementation(async (...visit) => void opened.push(...visit))
  vi.spyOn(LinkHandle, 'pushWebViewSheet').mockImplementation(async (...page) => void opened.push(...page))
  vi.spyOn(UserApi, 'agentGetDetailList').mockResolvedValue([])
})
afterEach(() => {
  root.unmount()
  document.body.innerHTML = ''
  StateObject.reset()
  vi.restoreAllMocks()
})

const custom = (type: string, payload: unknown) =>
  JSON.stringify({ type, payload: JSON.stringify(payload), timestamp: 1 })
/** Renders a custom message and returns its texts. */
function show(data: string, isSelf = false): string {
  const message: ImMessage = {
    ...{ msgID: 'm', userID: '1002', sender: '1002', isSelf, timestamp: 0, status: 'sent', isPeerRead: false },
    sequence: 0,
    element: { type: 'custom', data },
  }
  flushSync(() => root.render(<P2PChatCustomContent key={data} message={message} text={(text) => `"${text}"`} />))
  const words = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const found: string[] = []
  while (words.nextNode()) found.push(words.currentNode.textContent!)
  return found.join(' ')
}

const invited = (what: string) => `Invite you to be ${what}>> Reject Accept`
test.each<[type: string, payload: object, words: string, wordsOfNothing?: string]>([
  ['shareRoom', room, 'Jazz Click on the room to chat'],
  ['shareParty', party, '5 Quiz Ben'],
  ['InvitationIMMsg', moment, "what's you up? Share to me!"],
  ['TextIMMsg', { text: 'Hi' }, '"Hi"'],
  ['shareWhatsapp', { phone: '+966 55', routeUrl: '' }, 'My WhatsApp +966 55', 'My WhatsApp'],
  ['shareBanner', { picMap: null, titleMap: texts('Sale'), routeUrl: '' }, 'Sale', ''],
  ['shareOfficial', { titleMap: texts('Sale'), textMap: texts('Now') }, 'Sale Now', ''],
  ['AgentSendsInviteIMMsg', invitation, invited('a BD'), invited('an agent')],
  [
    'ChannelSendsInviteIMMsg',
    { type: 2, expirationTime: 5 },
    'Invite you to be a host>> Invitation expired',
    invited('an agent'),
  ],
  [
    'TransferNoticeIMMsg',
    { digitalCurrency: 3, role: 1, targetRole: 2, amount: 1234.567 },
    '1,234.56 USD Transfer Click to Check agent account >> View payment information>',
    '0 Coin Transfer Click to Check user account >> View payment information>',
  ],
  ['transferAccounts', transfer, '20 For you & me To check'],
  ['SystemSendGiftStore', { icon: '', name: 'Ring', count: 1, targetUserId: 5 }, 'Ring 1 Day You sent'],
])(
  'a message of type %s shows its payload, or asks for an upgrade if a field is invalid',
  (type, payload, words, ofNothing = NOTICE) => {
    expect(show(custom(type, payload))).toBe(words)
    expect(show(custom(type, {}))).toBe(ofNothing)
    for (const key of Object.keys(payload))
      expect(
        show(custom(type, { ...payload, [key]: key.endsWith('List') || key === 'partyTags' ? 1 : [1] })),
        key,
      ).toBe(NOTICE)
  },
)

test.each([
  ['invalid JSON', '{"type":'],
  ['no object', 'null'],
  ['an unknown type', custom('Poll', {})],
  ['a type in the wrong case', custom('ShareRoom', room)],
  ['a type without a card', custom('Vip', {})],
  ['an invalid payload', JSON.stringify({ type: 'shareRoom', payload: '{', timestamp: 1 })],
  ['no timestamp', JSON.stringify({ type: 'shareRoom', payload: JSON.stringify(room) })],
])('a message with %s asks for an upgrade', (_, data) => expect(show(data)).toBe(NOTICE))

const web = (page: string) => `/main/app-web?url=${envProd.webRootUrl}/h5/${page}`
const bare = '&hidden-app-bar=true'
test.each<[type: string, payload: object, place: string, ...opened: unknown[]]>([
  ['shareRoom', room, 'Jazz', '500', { fromUid: 1002 }],
  ['InvitationIMMsg', moment, 'Share to me!', '/main/new-dynamic-detail?id=12'],
  ['shareWhatsapp', { routeUrl: 'vomo:///main/me-vip' }, 'My WhatsApp', '/main/me-vip'],
  ['shareWhatsapp', { routeUrl: 'javascript:alert(1)' }, 'My WhatsApp'],
  ['shareBanner', { titleMap: texts('Sale'), routeUrl: 'intent://x#Intent;end' }, 'Sale'],
  [
    'TransferNoticeIMMsg',
    { targetRole: 2 },
    '0',
    `${web('wallet/agent.html')}?language=en&digitalCurrency=1&to=record${bare}`,
  ],
  [
    'TransferNoticeIMMsg',
    { id: '7&to=/../#evil' },
    'View payment information>',
    envProd.payInfoUrl,
    { id: '7&to=/../#evil' },
  ],
  [
    'AgentSendsInviteIMMsg',
    invitation,
    'Invite you to be a BD>>',
    `${web('agent/index.html')}?language=en&id=7&type=3&channel=5&from=imsysteminvitebd&uid=1002${bare}`,
  ],
  [
    'AgentSendsInviteIMMsg',
    { id: 7 },
    'Invite you to be an agent>>',
    `${web('agent/index.html')}?language=en&id=7&type=2&channel=1&from=imsysteminvite${bare}`,
  ],
])(
  'a tap in the card %s with %j on "%s" opens the right place, if it is allowed',
  (type, payload, place, ...wanted) => {
    show(custom(type, payload))
    const found = [...document.querySelectorAll<HTMLElement>('*')].filter(({ textContent }) => textContent === place)
    found.at(-1)!.click()
    expect(opened).toEqual(wanted)
  },
)

const received = { targetUid: 1002, amount: 20, createTime: '1970-01-01 00:01:00' }
const result = `/main/transfer-result?target-u-i-d=0&is-golden-ticket=true&amount=20&operating-time=${formatString(60_000, 'yyyy-MM-dd+HH:mm:ss.SSS')}&remark=For+you+&+me&show-go-wallet=true`
test.each([
  ['a transfer in the receiver’s bill confirms the card', received, 'Arrived in wallet', result],
  ['a transfer from another user doesn’t confirm the card', { ...received, targetUid: 1003 }, 'Not in your wallet'],
  ['a transfer of another amount doesn’t confirm the card', { ...received, amount: 2 }, 'Not in your wallet'],
  [
    'an earlier transfer doesn’t confirm the card',
    { ...received, createTime: '1969-12-31 23:00:00' },
    'Not in your wallet',
  ],
])('%s', async (_, line, hint, opens = '/main/me-wallet-details?currency-type=4') => {
  vi.spyOn(authenticationUIDProvider(), 'value', 'get').mockReturnValue(0)
  const lines = [{ id: '1', billType: 1, billItem: 0, digitalCurrency: 4, billDetailStr: '', ...line }]
  const bill = UserPurseDetialRequest.fromJson({ list: lines, total: 1 })
  vi.spyOn(UserApi, 'getUserRevenueBill').mockResolvedValue(bill)
  show(custom('transferAccounts', transfer))
  await vi.waitFor(() => expect(document.body.textContent).toContain(hint))
  document.querySelector('button')!.click()
  expect(opened).toEqual([opens])
})

test.each([
  ['a running party enters its room', 1, ['502', { fromUid: 1003 }]],
  ['a past party opens its page', 3, ['/main/game-party-detial?party-id=8']],
])('a tap on the card of %s', async (_, status, wanted) => {
  vi.spyOn(HomeApi, 'partyDetail').mockResolvedValue(GamePartyModel.fromJson({ ...party, status }))
  show(custom('shareParty', { ...party, status: 2, onlineNum: 0 }))
  document.querySelector('button')!.click()
  await vi.waitFor(() => expect(opened).toEqual(wanted))
})
