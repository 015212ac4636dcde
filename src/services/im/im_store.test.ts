import 'fake-indexeddb/auto'
import { openDB } from 'idb'
import { expect, test, vi } from 'vitest'
import type { ImMessage } from './im_sdk'
import { ImStore } from './im_store'

test('an unsent picture is stored as a buffer, since some browsers can’t store a Blob', async () => {
  const original = URL.createObjectURL(new Blob(['picture'], { type: 'image/png' }))
  const message = { msgID: 'a', userID: '2', timestamp: 1, sequence: 1, status: 'failed' }
  await new ImStore('1').put({ ...message, element: { type: 'image', original } } as ImMessage)
  const { picture } = await (await openDB('vomo_im_1')).get('messages', 'a')
  expect(picture).toEqual({ content: expect.any(ArrayBuffer), type: 'image/png' })

  const [{ element } = {} as never] = await new ImStore('1').history('2', 1)
  const file = await (await fetch((element as { original: string }).original)).blob()
  expect([file.type, await file.text()]).toEqual(['image/png', 'picture'])
})

const message = (userID: number, timestamp: number, status: string) =>
  ({
    ...{ msgID: `${userID} ${timestamp}`, userID: `${userID}`, timestamp, sequence: 1, status },
    element: { type: 'text' },
  }) as ImMessage

test('unsent messages are found without reading all chats', async () => {
  const store = new ImStore('2')
  for (let chat = 1; chat <= 50; chat++) await store.put(message(chat, 1, chat % 25 ? 'sent' : 'failed'))
  const unsent = async () => (await store.unsent()).map(({ userID }) => userID)
  const steps = vi.spyOn(IDBCursor.prototype, 'continue')
  expect(await unsent()).toEqual(['25', '50'])
  await store.put(message(25, 2, 'sent'))
  expect(await unsent()).toEqual(['50'])
  await store.delete('25 2')
  expect(await unsent()).toEqual(['25', '50'])
  expect(steps).not.toHaveBeenCalled()
})

test('messages that were stored before there was an index for unsent ones are kept', async () => {
  const old = await openDB('vomo_im_3', 2, {
    upgrade(database) {
      database.createObjectStore('conversations', { keyPath: 'userID' })
      const messages = database.createObjectStore('messages', { keyPath: 'msgID' })
      messages.createIndex('ofChat', ['userID', 'timestamp', 'sequence'])
      messages.createIndex('time', 'timestamp')
    },
  })
  await old.put('messages', message(7, 1, 'failed'))
  old.close()
  expect(await new ImStore('3').unsent()).toEqual([message(7, 1, 'failed')])
})
