import 'fake-indexeddb/auto'
import { openDB } from 'idb'
import { expect, test } from 'vitest'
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
