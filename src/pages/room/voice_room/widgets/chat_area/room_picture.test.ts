// @vitest-environment jsdom
import { Blob, File } from 'node:buffer'
import { expect, test, vi } from 'vitest'
import { RoomScreenMsg } from '#/model/room/room_chat'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { peer } from '#/testing/test_peer'
import { PictureStatus, reSendImageMsg } from './room_picture'

Object.assign(globalThis, { Blob, File }) // `fetch` can't send those of jsdom

test.each([
  ['is marked as sent', {}, PictureStatus.sent],
  ['is marked as failed if the server refuses it', { code: 1000 }, PictureStatus.failed],
])('a picture that is sent again %s', async (_, step, outcome) => {
  const event = 'RoomScreenImageEvent'
  const picture = new RoomScreenMsg({ msg: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=#.gif', event, msgID: '1' })
  const chat = roomMsgProvider('500')
  chat.addMsg(picture)
  const statuses: unknown[] = []
  chat.listen(([message]) => statuses.push(message?.status))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  peer.script('/api/room/msg/push', step)
  await reSendImageMsg('500', picture)
  expect(statuses).toEqual([PictureStatus.sending, outcome])
})
