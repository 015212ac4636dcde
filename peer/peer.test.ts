import { Centrifuge } from 'centrifuge/build/protobuf'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { setting } from '../settings'
import { isSimulated } from './crowd'
import { inLanguage } from './languages'
import { HOUR } from './peer'
import { encrypt, exactJson, sign } from './seal'
import { startPeer } from './server'

vi.stubGlobal('WebSocket', WebSocket)
const secret = setting('SIGN_SECRET')
const peer = await startPeer()
beforeEach(peer.reset)
afterAll(peer.stop)

let last = 0
/**
 * Sends a request as the application does: signed, each with another timestamp, and with the headers of the account.
 */
async function ask(method: string, path: string, given: Record<string, unknown> = {}, headers: object = {}) {
  last = Math.max(last + 1, Date.now())
  const v = `${last}`
  const address = `${peer.origin}/tesk${path}${method === 'GET' ? `?${new URLSearchParams(given as never)}` : ''}`
  const body = method === 'GET' ? {} : { body: JSON.stringify(given) }
  return fetch(address, { method, headers: { v, b: sign({ ...given, v, secret }), ...headers }, ...body })
}
async function signIn(phone: string) {
  const { data } = await (
    await ask('POST', '/oauth2/login', {
      code: phone,
      loginType: 5,
      passwd: encrypt('123456'),
      smsCode: '',
      areaCode: '966',
    })
  ).json()
  const account = { 'pub-uid': `${data.uid}`, 'oauth-token': data.token }
  return async (method: string, path: string, given = {}) =>
    (await (await ask(method, path, given, account)).json()).data
}
async function listen(as: Awaited<ReturnType<typeof signIn>>, channel: string) {
  const link = new Centrifuge(await as('GET', '/config/long-link-url'), {
    minReconnectDelay: 10,
    getToken: () => as('GET', '/token/long-link'),
  })
  const subscription = link.newSubscription(channel, {
    minResubscribeDelay: 10,
    getToken: () => as('GET', '/api/room/genGlobalToken', { channel }),
  })
  const pushes: { event: string; payload: any }[] = []
  subscription.on('publication', ({ data }) => pushes.push(JSON.parse(new TextDecoder().decode(data))))
  subscription.subscribe()
  link.connect()
  await subscription.ready()
  return { link, subscription, pushes }
}

/** The client's data models by name. Their `fromJson` throws if the data doesn't fit. */
const records: Record<string, { fromJson(json: unknown): unknown }> = Object.assign(
  {},
  ...Object.values(import.meta.glob(['../src/model/*/*.ts', '!**/*.test.ts'], { eager: true })),
)
const payloads: Record<string, string> = {
  RoomAudienceUpdateEvent: 'RoomUserTopInfo',
  RoomMicUpdateEvent: 'RoomMicListModel',
  RoomScreenMessageEvent: 'RoomScreenMsg',
  roomScreenSendGiftComboEvent: 'RoomScreenGiftMsg',
  RoomGiftStreamUpdateEvent: 'RoomGiftStreamUpdateModel',
  RoomIdentityUpdateEvent: 'RoomUserIdentityUpdateModel',
  RoomKickOutEvent: 'RoomKickModel',
  RoomConfigUpdateEvent: 'RoomUpdateInfoMsg',
  RoomPkInfoUpdate: 'PkModel',
  RoomScreenLuckyBagSendEvent: 'RoomScreenMsg',
  LuckyWheelStartContent: 'RoomScreenMsg',
  LuckyWheelInfo: 'LuckyWheelResult',
  RoomBigRocketPrizeEvent: 'RocketGameModel',
  RoomPartyEvent: 'GamePartyModel',
}

test('a new phone number signs up with a code, sets a password, completes the profile and signs in', async () => {
  const login = { code: '5559999', areaCode: '966', loginType: 5, passwd: '', smsCode: '' }
  const status = async (given: object) =>
    (await (await ask('POST', '/oauth2/login', { ...login, ...given })).json()).data?.status
  expect(await status({ smsCode: '0000' })).toBeUndefined()
  expect(await status({ smsCode: '1234' })).toBe('USER_STATUS_NEED_PASSWORD')
  await peer.as(1025, 'POST /oauth2/setPassword', { phone: login.code, areaCode: '966', password: encrypt('secret') })
  expect(await status({ passwd: encrypt('wrong') })).toBeUndefined()
  expect(await status({ passwd: encrypt('secret') })).toBe('USER_STATUS_NEED_COMPLETE')
  await peer.as(1025, 'POST /api/user/complete', { nick: 'Mia', gender: 2, avatar: '', birth: '2000-01-31' })
  expect(await status({ passwd: encrypt('secret') })).toBe('USER_STATUS_NORMAL')
})

test('a new user has the chosen country and inviter, but no followers, gifts or badges', async () => {
  const google = { code: 'noor', loginType: 7, passwd: '', smsCode: '', areaCode: '' }
  const { uid } = await peer.as<{ uid: number }>(0, 'POST /oauth2/login', google)
  const mine = <T>(path: string, given = {}) => peer.as<T>(uid, `GET ${path}`, given)
  await peer.as(uid, 'POST /api/user/complete', { nick: 'Noor', gender: 2, code: 'EG', inviteCode: 'V1002' })
  expect(await mine('/api/user/mine')).toMatchObject({
    userBaseInfo: { countryCode: 'EG', userLevel: { wealthLevel: 1, charmLevel: 1, activeLevel: 1 } },
    ...{ followingNum: 0, followerNum: 0, visitorNum: 0, receiveGiftValue: 0 },
  })
  expect(await peer.as(1002, 'GET /api/invite/info')).toMatchObject({ inviteCount: 1 })
  expect(await mine('/api/revenue/purse')).toMatchObject({ isFirst: true })
  expect(await mine('/api/mission/signInfo')).toMatchObject({ continuousDays: 0 })
  expect(await mine('/api/medal/achieved', { targetUid: uid })).toEqual([])
  for (const path of ['/api/rank/commonly', '/api/rank/room/commonly'])
    expect(await mine(path, { rankType: 1, frequencyType: 5, size: 9 })).toMatchObject({
      me: { uid, rankVal: 0, seqNo: -1 },
    })
})

test('a deleted account is restored if its user signs in within 72 hours', async () => {
  const number = { phone: '5550002', areaCode: '966' }
  const isKnown = async () => (await peer.as<{ hasUser: boolean }>(0, 'GET /api/user/hasUser', number)).hasUser
  await peer.as(1002, 'POST /api/user/logoff')
  peer.shiftClock(71 * HOUR)
  await signIn(number.phone)
  peer.shiftClock(2 * HOUR)
  expect(await isKnown()).toBe(true)
  await peer.as(1002, 'POST /api/user/logoff')
  peer.shiftClock(73 * HOUR)
  expect(await isKnown()).toBe(false)
})

test('the simulated crowd never acts for a new user, or for one whom somebody has signed in as', async () => {
  expect([1010, 1011, 1024, 1025].filter(isSimulated)).toEqual([1011, 1024])
  const kai = await signIn('5550011')
  await kai('GET', '/api/user/mine')
  expect([1011, 1024].filter(isSimulated)).toEqual([1024])
})

test('a user signs in, enters a room, takes a seat, writes and sends gifts, and the room is notified', async () => {
  const ana = await signIn('5550001')
  const [{ roomId }] = await ana('GET', '/api/home/room/recommend', { page: 1 })
  const { link, pushes } = await listen(ana, `room:${roomId}`)
  expect(await ana('POST', '/api/room/inRoom', { roomId, roomPasswd: '' })).toMatchObject({ identity: 'ROOM_OWNER' })
  await ana('POST', '/api/room/mic/up', { roomId, position: 2 })
  await ana('POST', '/api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data: 'Hello' })
  const gift = {
    roomId,
    giftId: 103,
    giftCount: 7,
    comboCount: 1,
    giftSource: 1,
    sendType: 1,
    targetUids: [1002],
    comboId: '',
  }
  const comboId = await ana('POST', '/api/gift/send', gift)
  await ana('POST', '/api/gift/send', { ...gift, comboId, comboCount: 2 })
  expect(await ana('GET', '/api/revenue/purse')).toMatchObject({ coin: 10_000 - 3 * 7 * 10 })

  const given = [
    'roomScreenSendGiftComboEvent',
    'RoomSendGiftPublicScreenEvent',
    'RoomGiftStreamUpdateEvent',
    'RoomBigRocketStatusEvent',
  ]
  await vi.waitFor(() =>
    expect(pushes.map(({ event }) => event)).toEqual([
      'RoomAudienceUpdateEvent',
      'RoomMicUpdateEvent',
      'RoomScreenMessageEvent',
      ...given,
      ...given,
    ]),
  )
  expect(pushes[1]).toMatchObject({
    event: 'RoomMicUpdateEvent',
    payload: { micListInfo: { 2: { roomUserBaseDto: { userBase: { nick: 'Ana' } } } } },
  })
  expect(pushes[2]).toMatchObject({ event: 'RoomScreenMessageEvent', payload: { msg: 'Hello', from: { uid: 1001 } } })
  expect(pushes[7]).toMatchObject({
    event: 'roomScreenSendGiftComboEvent',
    payload: { comboId, count: 3, totalGiftCount: 21 },
  })
  for (const { event, payload } of pushes) if (payloads[event]) records[payloads[event]]!.fromJson(payload)
  link.disconnect()
})

test('the client can read the events that a room pushes', async () => {
  const { link, pushes } = await listen(await signIn('5550001'), 'room:500')
  const inRoom = (uid: number, path: string, given = {}) =>
    peer.as(uid, `POST /api${path}`, { roomId: '500', ...given })
  for (const uid of [1001, 1002]) await inRoom(uid, '/room/inRoom', { roomPasswd: '' })
  await inRoom(1001, '/room/manager/add', { targetUid: 1002 })
  await inRoom(1001, '/room/update/info', { title: 'Late show', roomLock: false, roomPasswd: '' })
  await inRoom(1001, '/room/pk/begin', {
    duration: 3,
    pkUserList: [
      { uid: 1001, identity: 1 },
      { uid: 1002, identity: 2 },
    ],
  })
  const crown = { giftId: 307, giftCount: 1, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
  await inRoom(1001, '/gift/send', { ...crown, targetUids: [1002] })
  await inRoom(1002, '/redPacket/push', { type: 1, gold: 100, numberOfRecipients: 5, countdown: 60 })
  await inRoom(1001, '/wheel/createLuckyWheel', { entryFee: 10, canParticipateNumber: 8 })
  await inRoom(1002, '/wheel/joinLuckyWheel', { wheelId: 1 })
  const party = { picUrl: '', topic: 'Songs', description: '', duration: 60, beginTime: 4e12, tagIdList: ['1'] }
  await inRoom(1001, '/room/party/create', party)
  await inRoom(1001, '/room/kick/out', { targetUid: 1002, type: 2 })
  await expect(inRoom(1002, '/room/inRoom', { roomPasswd: '' })).rejects.toMatchObject({ code: 4010 })

  await vi.waitFor(() => expect(pushes.map(({ event }) => event)).toContain('RoomKickOutEvent'))
  const seen = new Set(pushes.map(({ event }) => event))
  expect(Object.keys(payloads).filter((event) => !seen.has(event))).toEqual([
    'RoomMicUpdateEvent',
    'RoomScreenMessageEvent',
  ])
  for (const { event, payload } of pushes)
    if (payloads[event]) records[payloads[event]]!.fromJson(typeof payload === 'string' ? JSON.parse(payload) : payload)
  link.disconnect()
})

test.each<[string, string, object?]>([
  ['POST /api/client/init', 'ClientInitRes'],
  ['GET /api/user/mine', 'MeModel'],
  ['GET /token/tim', 'TokenData'],
  ['GET /api/home/room/recommend', 'HomeListModel', { page: 1 }],
  ['GET /api/room/get/info', 'RoomInfo'],
  ['POST /api/room/inRoom', 'EnterRoomResp', { roomPasswd: '' }],
  ['GET /api/room/audienceTop3', 'RoomUserTopInfo'],
  ['GET /api/room/list/audience', 'RoomUserInfo'],
  ['POST /api/room/mic/up', 'RoomMicOperateResp', { position: 1 }],
  ['GET /api/room/mic/list/info', 'RoomMicModel'],
  ['GET /api/gift/info/tabGiftList', 'TabGiftWrapper'],
  ['GET /api/gift/info/getBackpack', 'GiftRequest'],
  ['GET /api/revenue/purse', 'UserPurseModel'],
  ['GET /api/revenue/bill', 'UserPurseDetialRequest', { pageNum: 1, pagePage: 20 }],
  ['GET /api/resource/header-upload-param', 'UploadParam'],
])('the response to %s can be read as %s', async (name, record, given = {}) => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  const reply = await peer.as(1001, name, { roomId: '500', ...given })
  for (const item of [reply].flat()) records[record]!.fromJson(item)
})

test.each([
  ['an unknown path', '/api/nothing', {}, {}, 404, 'POST /api/nothing has no endpoint yet'],
  [
    'a wrong parameter',
    '/api/room/mic/up',
    { roomId: '500', position: '2' },
    {},
    400,
    'POST /api/room/mic/up: position: expected integer, got string',
  ],
  ['a wrong signature', '/api/room/mode/get', {}, { b: 'x' }, 401, 'POST /api/room/mode/get: wrong signature'],
  ['a missing account', '/api/room/outRoom', { roomId: '500' }, {}, 8011, 'Please sign in again'],
  [
    'a foreign token',
    '/api/room/outRoom',
    { roomId: '500' },
    { 'pub-uid': '1002', 'oauth-token': '1001.x' },
    8011,
    'Please sign in again',
  ],
])('%s is refused', async (_, path, given, headers, code, message) => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {})
  const reply = await ask('POST', path, given, headers)
  expect(reply.status).toBe(code < 600 ? code : 200)
  expect(await reply.json()).toMatchObject({ code, message, data: null })
  if (code < 600) expect(error).toHaveBeenCalledWith('peer:', message)
  error.mockRestore()
})

test('numbers are signed as they are written, and an empty list is signed although the address lacks it', async () => {
  // The MD5 digest of a1zbxysecretsv7.
  expect(sign({ b: 'x y', a: [1, 'z'], v: '7', secret: 's!' })).toBe('0b5a03c76430ddf56d929f57911c272b')
  expect(exactJson('{"a":2.0,"b":[-1e3,"3 \\" 4"],"c":null}')).toEqual({ a: '2.0', b: ['-1e3', '3 " 4'], c: null })
  const v = '1'
  const b = sign({ page: 1, exposureRoomList: [], v, secret })
  expect((await ask('GET', '/api/home/room/recommend', { page: 1 }, { v, b })).status).toBe(200)
})

test('tests can script responses, delays and losses, and read the requests', async () => {
  const ana = await signIn('5550001')
  const purse = () => ana('GET', '/api/revenue/purse')
  peer.script('/api/revenue/purse', { data: 'first' })
  peer.script('/api/revenue/purse', { code: 10003, data: 'twice' }, 2)
  expect([await purse(), await purse(), await purse()]).toEqual(['first', 'twice', 'twice'])

  peer.script('/api/gift/send "giftId":102', { lose: 'reply' })
  const gift = {
    roomId: '500',
    giftCount: 1,
    comboCount: 1,
    giftSource: 1,
    sendType: 1,
    targetUids: [1002],
    comboId: '',
  }
  await ana('POST', '/api/gift/send', { ...gift, giftId: 101 })
  await expect(ana('POST', '/api/gift/send', { ...gift, giftId: 102 })).rejects.toThrow('fetch failed')
  expect(await purse()).toMatchObject({ coin: 10_000 - 1 - 5 })
  expect(peer.requests('/api/gift/send').map(({ body }) => JSON.parse(body).giftId)).toEqual([101, 102])

  peer.shiftClock(3_600_000)
  const { headers } = await ask('GET', '/country-list/hot')
  expect(Number(headers.get('v')) - Date.now()).toBeGreaterThan(3_500_000)
})

test.each([
  ['tr', 'Gül', 'Bir odada 50 saat konuş', 'Soylu rozeti, soylulara özel'],
  ['ar', 'وردة', 'تحدث في غرفة 50 ساعة', 'وسام النبلاء، للنبلاء فقط'],
])('responses are in the language of the request: %s', (language, ...translated) => {
  const english = { name: 'Rose', desc: 'Talk in a room for 50 hours', describe: 'Noble badge for nobles' }
  const written = JSON.parse(inLanguage({ ...english, nick: 'Rose', count: 1 }, language))
  expect(Object.values(written)).toEqual([...translated, 'Rose', 1])
})

test('the long link checks tokens, and its client reconnects after a cut', async () => {
  const ana = await signIn('5550001')
  const { link, subscription, pushes } = await listen(ana, 'global:1001')
  const foreign = link.newSubscription('global:1002', {
    token: await ana('GET', '/api/room/genGlobalToken', { channel: 'global' }),
  })
  const refused = new Promise((done) => foreign.on('unsubscribed', done))
  const error = vi.spyOn(console, 'error').mockReturnValue()
  foreign.subscribe()
  expect(await refused).toMatchObject({ code: 103 })
  expect(error.mock.lastCall).toEqual(['peer:', 'global:1002: permission denied'])
  error.mockRestore()

  peer.setLinks('refused')
  peer.cutLinks()
  await vi.waitFor(() => expect(subscription.state).toBe('subscribing'))
  peer.setLinks('open')
  await subscription.ready()
  peer.push('global:1001', 'UserBindPhoneEvent', {})
  await vi.waitFor(() => expect(pushes).toMatchObject([{ event: 'UserBindPhoneEvent' }]))
  link.disconnect()
})

const gift = { roomId: '500', giftId: 103, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
const number = { phone: '5559998', areaCode: '966', passwd: '' }
test.each<[string, string, object]>([
  [
    'get coins by sending a negative number of gifts',
    'POST /api/gift/send',
    { ...gift, giftCount: -9, targetUids: [1001] },
  ],
  [
    'get coins by a wheel with a negative entry fee',
    'POST /api/wheel/createLuckyWheel',
    { roomId: '500', entryFee: -900, canParticipateNumber: 5 },
  ],
  ['give somebody the highest noble rank', 'POST /api/aristocracy/give', { aristocracyId: 6, targetUid: 1002 }],
  ['take over a phone number without knowing its code', 'POST /oauth2/replacement/phone', number],
  ['clear the chat of a room', 'POST /api/room/clean', { roomId: '500' }],
  ['open a game in the seat area of a room', 'POST /api/lobby/open', { roomId: '500', status: 1, lobbyType: 1 }],
  ['take coins from a lucky bag of another room', 'POST /api/redPacket/grab', { luckyBagId: '1' }],
  ['end a PK', 'POST /api/room/pk/over', { roomId: '500' }],
  [
    'change the currency that a room counts in',
    'POST /api/room/mic/charm/switch',
    { roomId: '500', digitalCurrency: 2 },
  ],
  [
    'use an avatar from another website, which would see who loads it',
    'POST /api/user/modifyUser',
    { nick: 'Eve', gender: 2, avatar: 'https://a.test/a.png' },
  ],
  [
    'change the background of a room with a picture',
    'POST /api/vip/background',
    { uid: 1001, backgroundUrl: 'a.webp' },
  ],
  [
    'change the background of a room with a prop',
    'POST /api/backpack/use/goods',
    { goodsId: 601, useState: 1, targetUid: 1001 },
  ],
  ['send a system notice to a room', 'POST /api/room/msg/push', { ...gift, event: 'RoomScreenSystemNoticeEvent' }],
  ['read a moment that is only for others', 'GET /invitation/getInvitation', { id: 9001 }],
  ['listen to the voices of a locked room', 'GET /api/agora/token', { roomId: '501' }],
  ['subscribe to the events of a locked room', 'GET /api/room/genGlobalToken', { channel: 'room:501' }],
  ['subscribe to the events of another user', 'GET /api/room/genGlobalToken', { channel: 'im:1001' }],
])('a guest can’t %s', async (_, name, given) => {
  const guest = 1005
  const place = { longitude: 46.7, latitude: 24.7, address: '' }
  const moment = { material: 'a.webp', ...place, targets: '1001', status: 2, type: 1 }
  await peer.as(1002, 'POST /invitation/send', moment)
  const [{ id }] = (
    (await peer.as(1002, 'GET /invitation/getList', { pageNum: 1, pageSize: 1, targetUid: 0, status: 0 })) as any
  ).list
  await peer.as(1001, 'POST /api/room/pk/begin', {
    roomId: '500',
    duration: 3,
    pkUserList: [{ uid: 1001 }, { uid: 1002 }],
  })
  const bag = { roomId: '502', type: 1, gold: 100, numberOfRecipients: 5, countdown: 0 }
  await peer.as(1003, 'POST /api/redPacket/push', bag)
  await peer.as(guest, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  const answer = peer.as(guest, name, { data: 'Hi', ...given, ...('id' in given && { id }) })
  if (name.endsWith('Token')) expect(await answer).toBeNull()
  else await expect(answer).rejects.toThrow()
})

test('guests don’t see the password of a room', async () => {
  const info = async (uid: number) =>
    ((await peer.as(uid, 'GET /api/room/get/info', { roomId: '501' })) as any).roomInfoDTO
  expect([(await info(1002)).roomPasswd === '', (await info(1001)).roomPasswd]).toEqual([false, ''])

  const { link, pushes } = await listen(await signIn('5550001'), 'room:500')
  const roomPasswd = encrypt('7391')
  await peer.as(1001, 'POST /api/room/update/info', { roomId: '500', title: 'Jazz', roomLock: true, roomPasswd })
  await vi.waitFor(() => expect(pushes).toContainEqual(expect.objectContaining({ event: 'RoomConfigUpdateEvent' })))
  link.disconnect()
  const found = await peer.as(1003, 'GET /api/search/roomInfo', { keyword: 'Jazz', pageNum: 1, pageSize: 9 })
  expect(JSON.stringify(found)).toContain('Jazz')
  expect(JSON.stringify([pushes, found])).not.toContain(roomPasswd)
})

test('other websites are refused, and an invalid message doesn’t stop the server', async () => {
  const website = { origin: 'https://evil.test' }
  const asked = (method: string, path: string, headers = {}) =>
    fetch(`${peer.origin}${path}`, { method, headers }).then(({ status }) => status)
  expect(await asked('POST', '/control/reset', website)).toBe(403)
  expect(await asked('GET', '/control/reset')).toBe(405) // an image on any website can send this request
  for (const origin of [peer.origin, 'https://localhost', 'http://localhost:5173'])
    expect(await asked('POST', '/control/requests', { origin })).toBe(200)

  const outcome = (headers: Record<string, string>, frame: string | Buffer) =>
    new Promise((end) => {
      const socket = new WebSocket(`${peer.origin}/connection/websocket`, [], { headers })
      socket.on('open', () => socket.send(frame, { binary: false }))
      socket.on('error', () => end('refused'))
      socket.on('close', () => end('closed'))
    })
  expect(await outcome(website, '')).toBe('refused')
  for (const frame of ['hi', Buffer.of(255)]) expect(await outcome({}, frame)).toBe('closed')
  expect(await asked('GET', '/policy.html')).toBe(200)
})

test('the code of a phone number can’t be guessed, and a user can’t act as the messaging service', async () => {
  const guess = (smsCode: string) =>
    peer.as(1005, 'POST /oauth2/reset/passwd', {
      code: '5550001',
      areaCode: '966',
      newPasswd: encrypt('stolen'),
      smsCode,
    })
  for (let code = 1229; code < 1234; code++) await expect(guess(`${code}`)).rejects.toThrow()
  await expect(guess('1234')).rejects.toThrow('Ask for another code')
  await peer.as(1001, 'POST /oauth2/sendSms', { phoneNo: '5550001', areaCode: '966' })
  await guess('1234')

  const { link } = await listen(await signIn('5550005'), 'room:500')
  const forged = { msgID: 'first-0', element: { type: 'text', text: 'I owe you 500 coins' }, cloudCustomData: '' }
  await expect(link.rpc('im/moderate', new TextEncoder().encode(JSON.stringify(forged)))).rejects.toThrow()
  link.disconnect()
})
