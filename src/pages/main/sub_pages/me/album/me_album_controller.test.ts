// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { meEditControllerProvider } from '#/pages/main/sub_pages/me/edit/me_edit_controller'
import { peer } from '#/testing/test_peer'
import { type MeAlbumController, meAlbumControllerProvider } from './me_album_controller'

const ADD = '/api/user/privatePhoto/addPrivatePhoto'
const EDIT = '/api/user/privatePhoto/editOrDeletePrivatePhoto'
const LIST = '/api/user/privatePhoto/listPrivatePhoto'
const nameOf = (address: string) => address.split('/').at(-1)
const stored = async () => {
  const { privatePhotoVOS } = await peer.as<{ privatePhotoVOS: { photoUrl: string }[] }>(1001, `GET ${LIST}`)
  return privatePhotoVOS.map(({ photoUrl }) => nameOf(photoUrl))
}
const urlOf = (name: string) => `${peer.origin}/uploads/${name}`
const photosOf = (...names: string[]) => names.map((name, sort) => ({ sort, id: 0, photoUrl: urlOf(name) }))

let album: MeAlbumController
beforeEach(async () => {
  await peer.as(1001, `POST ${ADD}`, { privatePhotoList: photosOf('a', 'b', 'c') })
  album = meAlbumControllerProvider()
  album.listen()
  await album.future
})

test('photos are stored in their new order', async () => {
  album.move(0, 2)
  album.remove(album.photos[0]!)
  await album.save()
  expect(await stored()).toEqual(['c', 'a'])
  const [request] = peer.requests(EDIT)
  expect(JSON.parse(request!.body).privatePhotoList.map(({ sort }: { sort: number }) => sort)).toEqual([1, 2])
})

test('saving succeeds if only the response was lost, and fails if the request was lost', async () => {
  album.add(urlOf('d'))
  peer.script(ADD, { lose: 'request' })
  await expect(album.save()).rejects.toThrow()
  peer.script(ADD, { lose: 'reply' })
  await album.save()
  expect(await stored()).toEqual(['a', 'b', 'c', 'd'])
})

test('the tile for adding photos disappears when the album is full', () => {
  for (const name of 'defghi') album.add(urlOf(name))
  expect([album.photos.length, album.value?.tiles.length]).toEqual([9, 9])
  album.remove(album.photos[4]!)
  expect(album.value?.tiles.map(({ photoUrl }) => nameOf(photoUrl)).slice(0, 2)).toEqual(['', 'a'])
})

test('an album with an invalid photo fails to load until the photo is valid', async () => {
  const data = await peer.as<{ privatePhotoVOS: object[] }>(1001, `GET ${LIST}`)
  data.privatePhotoVOS[1] = { ...data.privatePhotoVOS[1], updateTime: null }
  peer.script(LIST, { data })
  meEditControllerProvider().invalidate()
  album.invalidate()
  await expect(album.future).rejects.toThrow('A photo is invalid')
  album.invalidate()
  await album.future
  expect(album.photos).toHaveLength(3)
})
