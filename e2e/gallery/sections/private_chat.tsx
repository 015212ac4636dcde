import { BaseUserInfo } from '#/model/me/base_user_info'
import { P2PChatElement } from '#/pages/p2p_chat/p2p_chat_element'
import type { ImElement, ImMessage } from '#/services/im/im_sdk'
import type { Examples } from '../gallery'

const icon = (name: string) => ({ userId: 1, goodsId: 1, goodsType: 1, icon: `demo/props/${name}.webp` })
const plain = BaseUserInfo.fromJson({ uid: 1002, nick: 'Ben', gender: 1 })
const adorned = BaseUserInfo.fromJson({ uid: 1001, nick: 'Ana', gender: 2, bubble: icon('ember_bubble') })

const message = (element: ImElement, isSelf: boolean, more: Partial<ImMessage> = {}): ImMessage => ({
  ...{ msgID: '1', userID: '1002', sender: '1', timestamp: 0, sequence: 0, isSelf },
  ...{ status: 'sent', isPeerRead: false, element },
  ...more,
})
const rows = (user: BaseUserInfo, messages: readonly ImMessage[]) => () => (
  <div>
    {messages.map((message, i) => (
      <P2PChatElement key={i} message={message} user={user} hasReadMark />
    ))}
  </div>
)
const text = (text: string): ImElement => ({ type: 'text', text })
const picture = (thumbnail?: string): ImElement => ({ type: 'image', ...(thumbnail && { thumbnail }) })
const wide = 'demo/covers/beach.webp'

const texts = [
  'Hi',
  'Good evening!\nHow was your day?',
  'أهلاً! المجلس مفتوح Ben 3:00',
  '😂😂😂',
  'wor'.repeat(30),
  '\u202e sdrawkcab',
]

export default {
  'P2PChatElement: received texts': rows(
    plain,
    texts.map((line) => message(text(line), false)),
  ),
  'P2PChatElement: in a bubble': rows(
    adorned,
    texts.slice(0, 4).flatMap((line, i) => message(text(line), i % 2 > 0)),
  ),
  'P2PChatElement: own messages that are being sent, failed, sent and read': rows(
    plain,
    [{ status: 'sending' }, { status: 'failed' }, {}, { isPeerRead: true }].flatMap((more) => [
      message(text('Good evening!'), true, more as Partial<ImMessage>),
      message(picture(wide), true, more as Partial<ImMessage>),
    ]),
  ),
  'P2PChatElement: pictures': rows(plain, [
    message(picture(wide), false),
    message(picture('assets/images/ic_chat_album.webp'), false),
    message(picture(), false),
    message({ type: 'custom', data: '{' }, false),
  ]),
} satisfies Examples
