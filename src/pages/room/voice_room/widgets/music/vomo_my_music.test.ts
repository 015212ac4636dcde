// @vitest-environment jsdom
import 'fake-indexeddb/auto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VomoScanMusic } from '#/platform/media/scan_music'
import { StorageUtil } from '#/services/cache_manager/vomo_storage_util'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { RoomMusic, vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { VomoMusicItem, VomoMyMusic, vomoMyMusicProvider, vomoRoomPlayModeProvider } from './vomo_my_music'

/** IDs of the songs that were played, in order. */
let played = ''
const song = (id: string) => new VomoMusicItem({ id, name: `${id}.mp3`, url: `/Music/${id}.mp3`, duration: 1000 })
const music = () => vomoMyMusicProvider()
const names = () => music().value?.musicList.map(({ id }) => id)
const settled = () => vi.waitFor(() => expect(music().state.isLoading).toBeFalsy())

beforeEach(async () => {
  vi.spyOn(VomoMyMusic.prototype, 'checkIsOnMic').mockResolvedValue(true)
  vi.spyOn(VomoScanMusic, 'urlOf').mockImplementation((id) => id as never)
  vi.spyOn(RoomMusic.prototype, 'startPlayMusic').mockImplementation(async (id) => {
    played += id
  })
  played = ''
  agoraRtcManagerProvider().listen() // keeps the voice engine alive, as a room does
  await authenticationUIDProvider().set(7)
  await music().add(['3', '1', '2'].map(song))
})
afterEach(async () => {
  for (const uid of [7, 8]) await StorageUtil.removeAll(new RegExp(`_${uid}$`))
  StateObject.reset()
  vi.restoreAllMocks()
})

/** Simulates the end of the song that is playing. */
async function end(): Promise<void> {
  const { length } = played
  vomoRoomPlayStatusProvider().state = 'playing'
  vomoRoomPlayStatusProvider().notifyListeners()
  await vi.waitFor(() => expect(played.length).toBe(length + 1))
}

test.each([
  { mode: 'loop', played: '31231' },
  { mode: 'single', played: '33333' },
  { mode: 'random', played: '31222' }, // if the current song is drawn, the next one plays, or the last one again
] as const)('in mode $mode, the playlist 3, 1, 2 is played in the order $played', async ({ mode, played: order }) => {
  vi.spyOn(Math, 'random').mockReturnValueOnce(0).mockReturnValueOnce(0.99).mockReturnValue(0.99)
  vomoRoomPlayModeProvider().state = mode
  await music().startPlay(0)
  for (let i = 0; i < 4; i++) await end()
  expect(played).toBe(order)
})

test('the next song after the last is the first, and the other way round', async () => {
  await music().startPreviousPlay()
  await music().startNextPlay()
  await music().startPreviousPlay()
  expect(played).toBe('232')
})

test('deleting another song keeps the current one, and deleting the current one leaves none', async () => {
  await music().startPlay(1)
  await music().startDelete(music().value!.musicList[0]!)
  expect([names(), music().playing?.id]).toEqual([['1', '2'], '1'])
  await music().startDelete(music().playing!)
  expect([names(), music().playing]).toEqual([['2'], undefined])
})

test('after a restart, the playlist has the same order and current song, without invalid entries', async () => {
  await music().startPlay(2)
  const stored = [{ name: 'no id' }, ...music().value!.musicList]
  await StorageUtil.put('my_music_key_7', stored)
  StateObject.reset()
  agoraRtcManagerProvider().listen()
  await settled()
  expect([names(), music().playing?.id]).toEqual([['3', '1', '2'], '2'])
  await music().goPlay()
  await end()
  expect(played).toBe('222') // the song from last time repeats until another one is chosen
})

test('each user has their own playlist', async () => {
  await authenticationUIDProvider().set(8)
  await music().add([song('5')])
  expect(names()).toEqual(['5'])
  await authenticationUIDProvider().set(7)
  await settled()
  expect(names()).toEqual(['3', '1', '2'])
})

test('a song that fails is skipped, and playback stops when all songs have failed', async () => {
  await music().startPlay(0)
  const status = vomoRoomPlayStatusProvider()
  const fail = () => (status.state === 'failed' ? status.notifyListeners() : (status.state = 'failed'))
  for (const order of ['31', '312', '312']) {
    fail()
    await vi.waitFor(() => expect(played).toBe(order))
  }
  await Promise.resolve()
  expect(played).toBe('312')
})
