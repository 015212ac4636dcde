// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { customMsgModel } from '#/model/im/vomo_system_msg_model'
import { router } from '#/router/app_router'
import type { ImMessage } from '#/services/im/im_sdk'
import english from '#/translations/en.json'
import { translation } from '#/utils/translate'
import { VomoSystemMessageWidget } from './vomo_system_message_widget'

const root = createRoot(document.body, { onCaughtError: () => {} })
const push = vi.spyOn(router, 'push').mockResolvedValue(undefined)
translation.state = { language: 'en', texts: { 'x{} days': english['x{} days'] } }
afterEach(() => push.mockClear())

/** Renders a message and returns the texts on its card. */
function show(type: string, payload: object): string[] {
  const data = JSON.stringify({ type, payload: JSON.stringify(payload) })
  const message = customMsgModel({ timestamp: 1e9, element: { type: 'custom', data } } as ImMessage)!
  flushSync(() => root.render(<VomoSystemMessageWidget key={data} message={message} />))
  const [time, ...words] = document.body.innerHTML.split(/<[^>]+>/).filter(Boolean)
  expect(time).toBe(message.timeText)
  return words
}

const titleMap = { en: 'Party' }
const party = { partyId: 5, topic: 'Jazz', roomId: '500', roomNo: 90500 }
const result = { settleGold: 5, receiveTotal: 1999, duration: 90 }
const started = ['Party', 'Room ID', '90500', 'Party name', 'Jazz', 'Go to Party']
const numbers = ['Maximum number of people in the room', '0', 'Party turnover', '1.99K']
test.each([
  [1, started],
  [2, started],
  [
    3,
    ['Party', 'Party name', 'Jazz', 'Duration', '90min', 'Start time', ...numbers].concat(
      ...['Effective number of microphone users', '0', 'Award', 'x 5'],
    ),
  ],
  [4, ['Party', 'Party name', 'Jazz', 'Go to Process']],
  [5, ['Party']],
])('a card about event %i of a party shows the right texts', (notifyEvent, words) =>
  expect(
    show('SystemComplexIMMsg', {
      titleMap,
      event: 2,
      eventPayload: JSON.stringify({ ...party, ...result, notifyEvent }),
    }),
  ).toEqual(words),
)

const noon = Date.UTC(2001, 8, 9, 12) / 1000
const time = '2001.09.09'
test.each<[string, string, object, string[]]>([
  ['a card with an invalid event is empty', 'SystemComplexIMMsg', { titleMap, event: 2, eventPayload: '{' }, []],
  [
    'a card with a picture has a link to its details',
    'SystemComplexIMMsg',
    { titleMap, picUrl: '/a.webp', event: 1 },
    ['Party', 'Details'],
  ],
  ['a card of a type without a layout is empty', 'MissionMsg', {}, []],
  ['a card without a verification code has only a title', 'AgentSendsVerificationCodeIMMsg', {}, ['Verification code']],
  [
    'an amount in cents is shown in dollars',
    'purseTransferAccountsImMsg',
    { digitalCurrency: 3, num: 5, sendTime: noon },
    ['0.05', 'Time', time],
  ],
  [
    'a transfer of coins shows its sender and remark',
    'purseTransferAccountsImMsg',
    { digitalCurrency: 1, num: 5, sendTime: noon, uid: 7, remark: 'Hi' },
    ['5', 'User ID', '7', 'Time', time, 'Directions', 'Hi'],
  ],
  [
    'a present of VIP days shows their number and the sender',
    'Vip',
    { titleMap: { en: 'VIP', ar: '' }, type: 2, vipInfo: { vipLevel: 1, days: 1 } },
    ['VIP', 'x1 day', 'Send from: 0'],
  ],
])('%s', (_, type, payload, words) =>
  expect(show(type, payload).map((word) => word.replace(/ \d\d:\d\d:\d\d$/, ''))).toEqual(words),
)

test.each([
  [{}, 'Join with us to earn more money.', '/h5/agent/index.html?language=en&id=&type=1&channel=1&from=imsysteminvite'],
  [
    { id: 5, uid: 7, type: 2, channel: 2 },
    'Join with us [ID:7] to earn more money.',
    '/h5/agent/index.html?language=en&id=5&type=2&channel=2&from=imsysteminvite&uid=7',
  ],
  [
    { id: 5, uid: 7, channel: 3 },
    'Join with us to earn more money.',
    '/h5/agent/index.html?language=en&id=5&type=1&channel=3&from=imsysteminvite&uid=7',
  ],
])('an invitation opens the page of its agent: %j', (payload, text, address) => {
  expect(show('AgentSendsInviteIMMsg', payload)[1]).toBe(`${text}&gt;&gt;&gt;`)
  document.querySelector('button')!.click()
  expect(new URLSearchParams(`${push.mock.lastCall![0]}`.split('?')[1]).get('url')).toMatch(address)
})

test('a tap on a card opens its link, except for a reward', () => {
  const linkUrl = 'vomo:///main/level'
  show('RewardPackSendIMMsg', { text: '', linkUrl, list: [] })
  expect(document.querySelector('[role=button]')).toBeNull()
  show('SystemComplexIMMsg', { titleMap, linkUrl })
  document.querySelector<HTMLElement>('[role=button]')!.click()
  expect(push).toHaveBeenCalledExactlyOnceWith('/main/level')
})
