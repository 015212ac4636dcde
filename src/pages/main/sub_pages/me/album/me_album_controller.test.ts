// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { peer } from '#/services/api/with_peer'
import { type MeAlbumController, meAlbumControllerProvider } from './me_album_controller'

const ADD = '/api/user/privatePhoto/addPrivatePhoto'
const EDIT = '/api/user/privatePhoto/editOrDeletePrivatePhoto'
const stored = async () => {
  const { privatePhotoVOS } = await peer.as<{ privatePhotoVOS: { photoUrl: string }[] }>(
    1001,
    'GET /api/user/privatePhoto/listPrivatePhoto',
  )
  return privatePhotoVOS.map(({ photoUrl }) => photoUrl)
}
const photosOf = (...urls: string[]) => urls.map((photoUrl, sort) => ({ sort, id: 0, photoUrl }))

let album: MeAlbumController
beforeEach(async () => {
  await peer.as(1001, `POST ${ADD}`, { privatePhotoList: photosOf('http://a', 'http://b', 'http://c') })
  album = meAlbumControllerProvider()
  album.listen()
  await album.future
})

test('photos are stored in their new order', async () => {
  album.move(0, 2)
  album.remove(album.photos[0]!)
  await album.save()
  expect(await stored()).toEqual(['http://c', 'http://a'])
  const [request] = peer.requests(EDIT)
  expect(JSON.parse(request!.body).privatePhotoList.map(({ sort }: { sort: number }) => sort)).toEqual([1, 2])
})

test('when only the answer got lost, the album counts as stored; else it fails', async () => {
  album.add('http://d')
  peer.script(ADD, { lose: 'request' })
  await expect(album.save()).rejects.toThrow()
  peer.script(ADD, { lose: 'reply' })
  await album.save()
  expect(await stored()).toEqual(['http://a', 'http://b', 'http://c', 'http://d'])
})

test('there is a tile to add photos until the album is full', () => {
  for (const name of 'defghi') album.add(`http://${name}`)
  expect([album.photos.length, album.value?.tiles.length]).toEqual([9, 9])
  album.remove(album.photos[4]!)
  expect(album.value?.tiles.map(({ photoUrl }) => photoUrl).slice(0, 2)).toEqual(['', 'http://a'])
})
