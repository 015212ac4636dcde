// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { MeAlbumModel } from '#/model/me/album'
import { overlay } from '#/overlay/overlay'
import { network } from '#/platform/network'
import { Logger } from '#/utils/logger/logger'
import { translation } from '#/utils/translate'
import { peer } from '../../testing/test_peer'
import { CommonApi } from './common_api'
import { DynamicApi } from './dynamic_api'
import { HomeApi } from './home_api'
import { OldHomeApi } from './old_home_api'
import { RoomApi } from './room_api'
import { UserApi } from './user_api'

const party = { picUrl: 'a', topic: 'b', description: 'c', duration: 30, beginTime: 4e12, tagIds: [3, 12] }
const partyBody = { picUrl: 'a', topic: 'b', description: 'c', duration: 30, beginTime: 4e12, tagIdList: ['3', '12'] }
const place = { longitude: 46.5, latitude: 24 }
const media = { ...place, material: 'm', address: 'Riyadh', targets: [7, 9], status: 1, type: 3 }
const mediaBody = { material: 'm', ...place, address: 'Riyadh', targets: '7,9', context: '', status: 1, type: 3 }
const noMedia = { material: '', longitude: 0, latitude: 0, address: '', targets: '', context: '', status: 0, type: 0 }

test.each<[string, () => Promise<unknown>, object | string]>([
  ['/api/room/party/create', () => HomeApi.partyCreate(party), partyBody],
  ['/api/room/party/update', () => HomeApi.editParty(5, party), { partyId: 5, ...partyBody }],
  [
    '/api/user/privatePhoto/addPrivatePhoto',
    () => UserApi.addPrivatePhoto([new MeAlbumModel({ sort: 0, id: 5, status: 1, photoUrl: 'p' })]),
    { privatePhotoList: [{ sort: 0, id: 5, photoUrl: 'p' }] },
  ],
  ['/api/home/room/recommend', () => HomeApi.homeRecommendList(1, null, []), 'page=1'],
  ['/api/search/userInfo', () => HomeApi.searchUser('a b'), 'keyword=a+b&pageNum=1&pageSize=20'],
  ['/invitation/send', () => DynamicApi.invitationSend(media), mediaBody],
  [
    '/invitation/comment',
    () => DynamicApi.invitationComment(4, 'Hi'),
    { ...noMedia, content: 'Hi', invitationId: 4, commentType: 1 },
  ],
  [
    '/invitation/comment',
    () => DynamicApi.invitationReply(4, media),
    { ...mediaBody, content: '', invitationId: 4, commentType: 2 },
  ],
  ['/invitation/isLike', () => DynamicApi.invitationIsLike(4, false), { isLike: 0, invitationId: 4 }],
  ['/invitation2/collect', () => DynamicApi.invitationCollect2(4, false), { id: 4, isCollect: 2 }],
  ['/invitation2/isSignUp', () => DynamicApi.invitationSignUp2(null, true), 'isSignUp=1'],
  [
    '/invitation2/getInvitationByDay',
    () => OldHomeApi.getInvitationByDay('2025-03-09 00:00:00'),
    'pageNum=1&pageSize=100&day=2025-03-09+00%3A00%3A00',
  ],
  ['/api/room/pk/info', () => RoomApi.getRoomPkInfo('500'), 'roomId=500'],
  ['/api/lobby/open', () => RoomApi.doLobbyAction(false, 2, '500'), { status: 0, roomId: '500', lobbyType: 2 }],
  ['/api/room/openPlayer', () => RoomApi.openPlayerAction(true, '500'), { roomId: '500', opType: 2 }],
  [
    '/api/room/manager/silence',
    () => RoomApi.roomSilence('500', 2, 7),
    { roomId: '500', type: 2, targetUid: 7, timeType: null },
  ],
])('the request to %s has the right parameters', async (path, call, sent) => {
  peer.script(path, { data: null })
  await call().catch(() => {})
  const [request] = peer.requests(path)
  expect(typeof sent === 'string' ? request?.query : JSON.parse(request!.body)).toEqual(sent)
})

test('without a room id, no request is sent', async () => {
  expect(await RoomApi.getRoomAudienceList('')).toEqual([])
  expect(await RoomApi.getRoomPkInfo('')).toBeNull()
  expect(await RoomApi.pkEnd('')).toBe(false)
  expect(peer.requests()).toEqual([])
})

const tabs = '/api/gift/info/tabGiftList'
const backpack = '/api/gift/info/getBackpack'
test.each<[string, object, object, string[]]>([
  [
    'the backpack is the last one',
    { data: { gold: 0, tabGiftInfos: [{ tabId: 1, tab: 'First' }] } },
    { data: { gold: 0 } },
    ['First', 'Çantam'],
  ],
  ['without tabs in the response, there is only the backpack', { data: null }, { data: { gold: 0 } }, ['Çantam']],
  [
    'without a backpack in the response, there are only the tabs',
    { data: { gold: 0, tabGiftInfos: [{ tabId: 1, tab: 'First' }] } },
    { data: null },
    ['First'],
  ],
])('gift tabs: %s', async (_, shop, own, titles) => {
  translation.state = { language: 'tr', texts: { Backpack: 'Çantam' } }
  peer.script(tabs, shop)
  peer.script(backpack, own)
  const list = await RoomApi.tabGiftList()
  expect(list.map(({ tab }) => tab)).toEqual(titles)
  if (titles.includes('Çantam')) expect(list.at(-1)?.giftInfoDTOS?.map(({ id }) => id)).toEqual([-11111])
})

test.each<[string, () => Promise<unknown>, string, object, unknown]>([
  ['a code that the caller handles', () => RoomApi.luckyBagList('500'), '/api/redPacket/list', { code: 4054 }, []],
  ['no data', () => RoomApi.luckyBagList('500'), '/api/redPacket/list', { data: null }, []],
  ['no data', () => RoomApi.isCharmEnable('500'), '/api/room/mic/charm/isEnable', { data: null }, false],
  ['no data', () => RoomApi.genGlobalToken('room'), '/api/room/genGlobalToken', { data: null }, ''],
  ['no data', () => HomeApi.friendPlayingList(), '/api/user/homepage/friends/play', { data: null }, null],
  [
    'an object in place of a list',
    () => HomeApi.friendPlayingList(),
    '/api/user/homepage/friends/play',
    { data: {} },
    [],
  ],
  ['an object in place of a list', () => HomeApi.partyGameList(1, 1), '/api/room/party/list', { data: {} }, []],
  ['an object in place of a list', () => RoomApi.getManagerList('500'), '/api/room/manager/get/info', { data: {} }, []],
  ['a refusal', () => HomeApi.luckyWheelJoin(1), '/api/wheel/joinLuckyWheel', { code: 10003 }, false],
  ['a refusal', () => RoomApi.removeRoomBlack('500', 7), '/api/room/manager/removeBlacklist', { code: 500 }, null],
  [
    'a code that the caller handles',
    () => RoomApi.removeRoomBlack('500', 7),
    '/api/room/manager/removeBlacklist',
    { code: 4054 },
    false,
  ],
  [
    'no data',
    () => RoomApi.getLobbyPlayToLists('500'),
    '/api/lobby/playTo/lists',
    { data: null },
    { roomId: '500', giftIocs: [], playTos: [] },
  ],
])('a response with %s: %s', async (_, call, path, step, result) => {
  peer.script(path, step)
  const answer = await call()
  expect(JSON.parse(JSON.stringify(answer))).toEqual(result)
})

test.each([
  ['/api/user/blacklist/update', () => UserApi.updateBlack(1009, true)],
  ['/api/room/inRoom', () => RoomApi.enterRoom('500', { appVersion: '' })],
])('a refusal by %s with a code for the caller is shown, and not taken for success', async (path, call) => {
  peer.script(path, { code: 4054, message: path })
  await expect(call()).rejects.toThrow(path)
  expect(overlay.state.toasts.map(({ content }) => content)).toContain(path)
})

test('an unreadable room is left out of the list, but the request fails if no room is readable', async () => {
  const before = await HomeApi.homeRecommendList(1, null, [])
  const [first, ...others] = before.map((room) => room.toJSON())
  peer.script('/api/home/room/recommend', { data: [{ ...first, title: null }, ...others] })
  expect(await HomeApi.homeRecommendList(1, null, [])).toEqual(before.slice(1))
  peer.script('/api/home/room/recommend', { data: [{ ...first, title: null }] })
  await expect(HomeApi.homeRecommendList(1, null, [])).rejects.toThrow('expected string, got null')
})

test('a post can be read although its comments and replies are unreadable', async () => {
  const post = (await DynamicApi.invitationDetail(1)).toJSON()
  peer.script('/invitation/getInvitation', { data: { ...post, commentResps: [{}], reply: [null] } })
  expect(await DynamicApi.invitationDetail(1)).toMatchObject({ ...post, commentResps: [], reply: [] })
})

test('the request for a post fails if the response has no data', async () => {
  peer.script('/invitation/getInvitation', { data: null })
  await expect(DynamicApi.invitationDetail(1)).rejects.toThrow('no data')
})

test.each<[string, () => Promise<unknown>, string, object]>([
  ['CommonApi.getUploadParam', () => CommonApi.getUploadParam(), '/api/resource/header-upload-param', { data: null }],
  ['RoomApi.checkInRoom', () => RoomApi.checkInRoom('500'), '/api/room/exist_in_room', { status: 404 }],
])('the log shows the name of the failed endpoint: %s', async (operation, call, path, step) => {
  const log = vi.spyOn(Logger, 'network')
  peer.script(path, step)
  await call()
  const failures = log.mock.calls.filter(([event]) => event === 'api_request_failed')
  expect(failures.map(([, message]) => message)).toEqual([`${operation} error`])
  log.mockRestore()
})

test('an id that is too large for a JavaScript number is sent back to the server unchanged', async () => {
  const id = '1790000000000000001'
  const { fetch } = network
  vi.spyOn(network, 'fetch').mockImplementation(async (...request) => {
    const reply = await fetch(...request)
    return new Response((await reply.text()).replace(/"partyId":\d+/, `"partyId":${id}`), reply)
  })
  const [party] = await HomeApi.partyGameList(1, 1)
  await HomeApi.partyDetail(party!.partyId).catch(() => {})
  await HomeApi.partySubscribe(party!.partyId, 1).catch(() => {})
  expect(peer.requests('/api/room/party/detail')[0]!.query).toBe(`partyId=${id}`)
  expect(JSON.parse(peer.requests('/api/room/party/subscribe')[0]!.body).partyId).toBe(id)
  vi.restoreAllMocks()
})

test('whole coordinates are sent like 2.0, since the server signs them in this form', async () => {
  await DynamicApi.invitationComment(4, 'Hi').catch(() => {})
  expect(peer.requests('/invitation/comment')[0]!.body).toContain('"longitude":0.0,"latitude":0.0')
})
