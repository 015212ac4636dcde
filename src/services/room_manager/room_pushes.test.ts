// @vitest-environment jsdom

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { translation } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { roomChatPushesProvider } from './chat_area/room_chat_pushes'
import { roomMsgProvider, sendToRoomChat } from './chat_area/room_msg'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { digitalCurrencyControllerProvider } from './mic_area/charm_status'
import { roomMicAreaStateControllerProvider } from './mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from './mic_area/room_mic_data_list'
import { roomAdminListProvider, roomOnlineUserCountProvider } from './room_audience'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { roomModerationProvider } from './room_moderation'
import { voiceRoomControllerProvider } from './voice_room_controller'

const ROOM = '502'
const push = (event: string, payload: unknown, envelope?: object) => peer.push(`room:${ROOM}`, event, payload, envelope)
const me = { uid: 1001, nick: 'Ana', gender: 1 }
const other = { uid: 1002, nick: 'Ben', gender: 2 }

beforeEach(async () => {
  const held = [roomChatPushesProvider, roomInfoDataProvider, roomMicDataListProvider, roomOnlineUserCountProvider]
  for (const provider of [...held, roomMsgProvider, roomModerationProvider]) provider(ROOM).listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
})
afterEach(() => {
  overlay.dismissAll({ force: true })
  StateObject.reset()
  vi.unstubAllGlobals()
})

let ends = 0
/** Sends a push, and returns the texts in the chat after it. A second message shows that the push has been handled. */
async function chatAfter(event: string, payload: unknown, envelope = {}) {
  push(event, payload, { msgId: 'this', ...envelope })
  const msg = `end ${++ends}`
  push('RoomScreenMessageEvent', { event: '', msg })
  const chat = await vi.waitFor(() => {
    const { state } = roomMsgProvider(ROOM)
    expect(state[0]?.msg).toBe(msg)
    return state.slice(1)
  })
  return chat.map(({ msg }) => msg)
}

const hello = { from: other, msg: 'Hello', event: 'RoomScreenMessageEvent', msgID: 'of the payload' }
const texts = { event: 7, textMap: { en: 'English', ar: 'عربي', tr: '' }, data: null }
test.each<[string, string, unknown, object, string[]]>([
  ['a text is shown', 'RoomScreenMessageEvent', hello, {}, ['Hello']],
  ['a text for me is shown', 'RoomScreenMessageEvent', hello, { toType: 'EXCLUDE_OTHER', ids: ['1001'] }, ['Hello']],
  ['a text for others is ignored', 'RoomScreenMessageEvent', hello, { toType: 'EXCLUDE_OTHER', ids: ['1002'] }, []],
  ['a text for nobody is ignored', 'RoomScreenSystemNoticeEvent', hello, { toType: 'EXCLUDE_OTHER' }, []],
  ['a text that excludes its receiver is ignored', 'RoomScreenMessageEvent', hello, { toType: 'EXCLUDE_ONESELF' }, []],
  ["another user's picture is shown", 'RoomScreenImageEvent', hello, {}, ['Hello']],
  ["the user's own picture isn't added again", 'RoomScreenImageEvent', { ...hello, from: me }, {}, []],
  ['a gift in a string of JSON is shown', 'RoomSendGiftPublicScreenEvent', JSON.stringify(hello), {}, ['Hello']],
  ['a text in several languages is shown in the language of the app', 'CustomPublicScreenMsg', texts, {}, ['English']],
  ["a text that can't be parsed is ignored", 'RoomScreenMessageEvent', { event: 1 }, {}, []],
])('in the chat, %s', async (_, event, payload, envelope, shown) => {
  vi.stubGlobal(
    'queueMicrotask',
    (call: () => void) =>
      void Promise.resolve()
        .then(call)
        .catch(() => {}),
  )
  expect(await chatAfter(event, payload, envelope)).toEqual(shown)
})

test('only the silenced user is kept from writing', async () => {
  const silence = roomScreenSilentProvider(ROOM)
  silence.listen()
  const endTime = Date.now() + 60_000
  push('RoomUserPublicScreenSilenceUpdate', { eventType: 1, uid: other.uid, endTime })
  push('RoomUserPublicScreenSilenceUpdate', { eventType: 1, uid: me.uid }) // without a time, it has no effect
  await chatAfter('RoomScreenMessageEvent', hello) // it arrives after the pushes above
  expect([silence.state, overlay.state.toasts]).toEqual([0, []])
  push('RoomUserPublicScreenSilenceUpdate', { eventType: 1, uid: me.uid, endTime })
  await vi.waitFor(() => expect(silence.state).toBe(endTime))
})

test.each([
  ['the connection breaks before the push', {}, () => peer.cutLinks(me.uid)],
  ['only the response gets lost', { lose: 'reply' }, () => {}],
  [
    'the push arrives although the request has failed',
    { lose: 'request' },
    () => setTimeout(() => push('RoomScreenMessageEvent', { ...hello, from: me }), 100),
  ],
] as const)('an author sees their message exactly once if %s', async (_, step, disturb) => {
  await myUserInfoProvider().future
  peer.script('/api/room/msg/push', { ...step, delay: 50 })
  const telling = sendToRoomChat(ROOM, hello.event, hello.msg)
  await vi.waitFor(() => expect(peer.requests('/api/room/msg/push')).toHaveLength(1))
  disturb()
  expect(await telling).toBe(true)
  expect(roomMsgProvider(ROOM).state).toMatchObject([{ msg: hello.msg, from: { uid: me.uid } }])
})

test('a cleared chat contains only a notice about that, and messages get the id of their push', async () => {
  await chatAfter('RoomScreenMessageEvent', hello)
  const clear = { identity: 'ROOM_OWNER', uid: 1002, nick: 'Ben' }
  expect(await chatAfter('RoomScreenSystemClear', clear)).toEqual([JSON.stringify(clear)])
  expect(roomMsgProvider(ROOM).state[1]?.msgID).toBe('this')
  translation.state = { language: 'ar', texts: {} }
  expect(await chatAfter('CustomPublicScreenMsg', texts)).toContain('عربي')
  translation.state = { language: 'en', texts: {} }
})

test('pushes update the seats, the title, the number of users and the currency', async () => {
  await peer.as(1002, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
  await peer.as(1002, 'POST /api/room/mic/up', { roomId: ROOM, position: 3 })
  await vi.waitFor(() => expect(roomMicDataListProvider(ROOM).onMicList).toMatchObject([{ position: 3 }]))
  expect(roomOnlineUserCountProvider(ROOM).state).toBe(1)

  await peer.as(1003, 'POST /api/room/update/info', { roomId: ROOM, title: 'Jazz', roomLock: false, roomPasswd: '' })
  await vi.waitFor(() => expect(roomInfoDataProvider(ROOM).value?.detailInfo).toMatchObject({ title: 'Jazz' }))
  voiceRoomControllerProvider(ROOM).listen()
  push('RoomMicCharmUpdate', 3)
  await vi.waitFor(() => expect(digitalCurrencyControllerProvider().state).toBe(3))
})

test('only a game that the room offers is shown in place of the seats', async () => {
  voiceRoomControllerProvider(ROOM).listen()
  const area = roomMicAreaStateControllerProvider()
  push('RoomLobbyStatusEvent', { status: 1, lobbyType: 8 })
  push('RoomLobbyStatusEvent', { status: 1, lobbyType: 2 })
  await vi.waitFor(() => expect(area.state).toMatchObject({ currentSelectState: true, lobbyType: 2 }))
  push('RoomLobbyStatusEvent', { status: 1, lobbyType: 8 })
  await chatAfter('RoomScreenMessageEvent', hello)
  expect(area.state.lobbyType).toBe(2)
  push('RoomLobbyStatusEvent', { lobbyType: 2 })
  await vi.waitFor(() => expect(area.state).toMatchObject({ currentSelectState: false, lobbyType: 0 }))
})

test('a user who becomes a manager gets the role and sees a notice', async () => {
  roomIdentifyProvider(ROOM).listen()
  roomAdminListProvider(ROOM).listen()
  await peer.as(1003, 'POST /api/room/manager/add', { roomId: ROOM, targetUid: me.uid })
  await vi.waitFor(() => expect(roomAdminListProvider(ROOM).isAdmin(me.uid)).toBe(true))
  expect(roomIdentifyProvider(ROOM).value).toBe('ROOM_MANAGER')
  expect(overlay.state.dialogs).toMatchObject([{ label: 'Chloe' }])
})

test('an invitation to a seat is shown only while the room page is open', async () => {
  const invite = () => peer.as(1003, 'POST /api/room/mic/invite/up', { roomId: ROOM, targetUid: me.uid })
  router.go('/main')
  await invite()
  await chatAfter('RoomScreenMessageEvent', hello)
  expect(overlay.state.dialogs).toEqual([])
  router.go(VoiceRoomPageRoute({ roomID: ROOM }))
  await invite()
  await vi.waitFor(() => expect(overlay.state.dialogs).toMatchObject([{ label: 'Chloe invites you to take the mic' }]))

  // Notices don't replace an open dialog or each other.
  void VomoGeneralDialog.ask({ headline: 'Buy it?' })
  await peer.as(1003, 'POST /api/room/manager/add', { roomId: ROOM, targetUid: me.uid })
  await vi.waitFor(() => expect(overlay.state.dialogs.map(({ label }) => label)).toContain('Chloe'))
  expect(overlay.state.dialogs.map(({ label }) => label)).toEqual([
    'Chloe invites you to take the mic',
    'Buy it?',
    'Chloe',
  ])
})
