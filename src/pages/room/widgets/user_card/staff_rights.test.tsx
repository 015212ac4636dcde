// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import { RoomMicModel } from '#/model/room/room_mic'
import { overlay } from '#/overlay/overlay'
import '#/testing/test_peer'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { VomoVoiceRoomUserInfoBottomWidget } from './vomo_voice_room_user_info_bottom_widget'

const roomId = '500'
const root = createRoot(document.body)
afterEach(() => {
  overlay.dismissAll({ force: true })
  flushSync(() => root.render(null))
})

async function show(mine: UserRoomIdentity, his: UserRoomIdentity, isOnMic: boolean, vipLevel = 0) {
  const userBase = { uid: 1002, nick: 'Ben', gender: 1, userLevel: { vipLevel } }
  const user = RoomUserInfo.fromJson({ userBase, roomIdentity: his })
  const seat = { position: 0, isLock: false, isMute: false }
  const seats = roomMicDataListProvider(roomId)
  const identity = roomIdentifyProvider(roomId)
  seats.listen()
  identity.listen()
  await Promise.all([seats.future, identity.future])
  seats.refresh([new RoomMicModel(isOnMic ? { ...seat, roomUserBaseDto: user } : seat)])
  identity.set(mine)
  flushSync(() =>
    root.render(<VomoVoiceRoomUserInfoBottomWidget roomId={roomId} user={user} isLoading={false} close={() => {}} />),
  )
}
const buttons = () => [...document.querySelectorAll<HTMLButtonElement>('button:enabled')]

const { owner, manager, audience } = UserRoomIdentity
const seated = true
test.each([
  [owner, manager, seated, ['Cancel Admin', 'Silence', 'Leave Mic', 'Kick out', 'Mute Mic']],
  [owner, audience, !seated, ['Set as Admin', 'Silence', 'Invite to mic', 'Kick out', 'Mute Mic']],
  [manager, audience, seated, ['Silence', 'Leave Mic', 'Kick out', 'Mute Mic']],
  [manager, manager, seated, []],
  [manager, owner, !seated, ['Invite to mic']],
  [audience, audience, seated, []],
])('a %s sees only the allowed actions for a %s (on a seat: %s)', async (mine, his, isOnMic, allowed) => {
  await show(mine, his, isOnMic)
  expect(buttons().map(({ textContent }) => textContent)).toEqual(allowed)
})

test.each([
  ['Silence', 3, 5, true],
  ['Leave Mic', 3, 5, true],
  ['Leave Mic', 0, 4, false],
  ['Kick out', 3, 5, false],
  ['Kick out', 5, 6, true],
  ['Silence', 5, 5, false],
  ['Mute Mic', 0, 6, false],
])('"%s" by a user with VIP level %i on one with level %i is blocked: %s', async (action, mine, his, isSpared) => {
  const me = myUserInfoProvider()
  const model = await me.future
  const userLevel = model.userBaseInfo.userLevel!.copyWith({ vipLevel: mine })
  me.value = model.copyWith({ userBaseInfo: model.userBaseInfo.copyWith({ userLevel }) })
  await show(owner, audience, seated, his)
  buttons()
    .find(({ textContent }) => textContent === action)!
    .click()
  const isReported = overlay.state.dialogs.some(({ tag, label }) => tag === 'general_dialog' && !label)
  expect(isReported).toBe(isSpared)
})
