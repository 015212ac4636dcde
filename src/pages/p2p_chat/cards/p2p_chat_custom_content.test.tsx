// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import type { ImMessage } from '../../../services/im/im_sdk'
import { P2PChatCustomContent } from './p2p_chat_custom_content'

const NOTICE = '[The current version is too low, please upgrade]'
const room = {
  ...{ roomId: '500', roomUid: 1001, roomNo: 500, title: 'Jazz', roomTypeValue: 1, roomDesc: '', roomLock: false },
  ...{ roomPasswd: '', quickWelcomeStr: '', isFollow: false, country: 'SA', roomGiftWeekVal: 0 },
}

/** The words of a message as the chat shows it. */
function show(data: string): string {
  const message: ImMessage = {
    ...{ msgID: 'm', userID: '1002', sender: '1002', isSelf: false, timestamp: 0, status: 'sent', isPeerRead: false },
    element: { type: 'custom', data },
  }
  const html = renderToStaticMarkup(<P2PChatCustomContent message={message} text={(text) => <q>{text}</q>} />)
  return html
    .replace(/<(?!\/?q>)[^>]+>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
}
const custom = (type: string, payload: unknown) =>
  JSON.stringify({ type, payload: JSON.stringify(payload), timestamp: 1 })

test.each([
  ['shareRoom', room, 'Jazz Click on the room to chat'],
  ['TextIMMsg', { text: 'Hi' }, '<q>Hi</q>'],
])('%s shows what it holds, and asks for an upgrade where it can’t', (type, payload, words) => {
  expect(show(custom(type, payload))).toBe(words)
  expect(show(custom(type, {}))).toBe(`<q>${NOTICE}</q>`)
})

test.each([
  ['no JSON', '{"type":'],
  ['no object', 'null'],
  ['an unknown kind', custom('Poll', {})],
  ['another case', custom('ShareRoom', room)],
  ['a kind without a card', custom('Vip', {})],
  ['a broken payload', JSON.stringify({ type: 'shareRoom', payload: '{', timestamp: 1 })],
  ['no time', JSON.stringify({ type: 'shareRoom', payload: JSON.stringify(room) })],
  ['a wrong type', custom('shareRoom', { ...room, title: 7 })],
])('%s asks for an upgrade', (_, data) => expect(show(data)).toBe(`<q>${NOTICE}</q>`))
