import { afterAll, expect, test } from 'vitest'
import { UploadParam } from '#/model/common/upload_param'
import { startPeer } from '../../peer/server'
import { objectStorage } from './object_storage'

const peer = await startPeer()
afterAll(peer.stop)
const { signal } = new AbortController()

test('an object is stored with the credentials for it, and with no others', async () => {
  const credentials = UploadParam.fromJson(await peer.as(1001, 'GET /api/resource/header-upload-param'))
  const path = `${credentials.path}.webp`
  await objectStorage.put(credentials, path, new Blob(['picture'], { type: 'image/webp' }), signal)
  expect(await (await fetch(`${credentials.domain}/${path}`)).text()).toBe('picture')
  const forged = credentials.copyWith({ accessKeySecret: 'guessed' })
  await expect(objectStorage.put(forged, path, new Blob(['other']), signal)).rejects.toThrow('403')
})
