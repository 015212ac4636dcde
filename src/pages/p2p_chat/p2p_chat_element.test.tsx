// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import type { ImElement, ImMessage } from '#/services/im/im_sdk'
import { ChatImageWidget } from './chat_image_widget'
import { P2PChatElement } from './p2p_chat_element'

const text: ImElement = { type: 'text', text: 'Hi' }
const picture: ImElement = { type: 'image', thumbnail: 'a.png' }
const card: ImElement = { type: 'custom', data: '{}' }

/** Returns the marks beside one of the user's own messages. */
function marks(element: ImElement, change: Partial<ImMessage>, hasReadMark = true): string {
  const message: ImMessage = {
    ...{ msgID: 'm', userID: '1002', sender: '1001', isSelf: true, timestamp: 0, status: 'sent', isPeerRead: false },
    ...{ sequence: 0, element, ...change },
  }
  const html = renderToStaticMarkup(<P2PChatElement message={message} user={undefined} hasReadMark={hasReadMark} />)
  const signs = { btn_chat_resend: 'resend', check_vip: 'sent', outline_read: 'read' }
  return Object.entries(signs)
    .flatMap(([sign, name]) => (html.includes(sign) ? [name] : []))
    .join()
}

test.each([
  ['text', text],
  ['picture', picture],
  ['card', card],
])('an own %s shows whether it has failed, and with `hasReadMark` also whether it was sent or read', (_, element) => {
  expect(marks(element, { status: 'failed' }, false)).toBe('resend')
  expect(marks(element, {})).toBe('sent')
  expect(marks(element, { isPeerRead: true })).toBe('read')
  expect(marks(element, { isPeerRead: true }, false)).toBe('')
  expect(marks(element, { isPeerRead: true, isSelf: false })).toBe('')
})

test.each([
  ['wide', 1600, 1200, '160x120'],
  ['very tall', 300, 3000, '90x160'],
  ['small', 100, 20, '100x90'],
  ['not measured', undefined, undefined, '160x160'],
])('a picture that is %s has its final size before it is loaded', (_, width, height, frame) => {
  const html = renderToStaticMarkup(<ChatImageWidget source="a.png" width={width} height={height} />)
  const [, wide, high] = /width:calc\((\d+).*?height:calc\((\d+)/.exec(html)!
  expect(`${wide}x${high}`).toBe(frame)
})
