// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { peer } from '#/testing/test_peer'
import { roomAnnouncementProvider } from './chat_area/room_announcement'
import { charmStatusProvider } from './mic_area/charm_status'
import { roomInfoDataProvider } from './room_info_data'

const ROOM = '502'

test('if the server refuses to stop the charm counter, it is still shown as running', async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  const charm = charmStatusProvider('500')
  charm.listen()
  await charm.future
  peer.script('/api/room/mic/charm/updateStatus', { code: 1000 })
  await charm.updateStatus()
  expect(charm.value).toBe(true)
  await charm.updateStatus()
  expect(charm.value).toBe(false)
})

test('the room description is shown for 3 seconds, and again after it has changed', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const announcement = roomAnnouncementProvider(ROOM)
  const heard: string[] = []
  announcement.listen((text) => heard.push(text))
  await longLinkRoomIdHandlerProvider(ROOM).subscribed(5000) // the description is reloaded then
  await roomInfoDataProvider(ROOM).future
  await vi.advanceTimersByTimeAsync(4500)
  expect(heard).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(3000)
  expect(heard).toEqual([expect.stringMatching(/./), ''])
  roomInfoDataProvider(ROOM).updateRoomGiftWeekVal(5)
  roomInfoDataProvider(ROOM).patch(
    (info) => info?.copyWith({ detailInfo: info.detailInfo.copyWith({ roomDesc: 'Jazz' }) }) ?? null,
  )
  await vi.advanceTimersByTimeAsync(7500)
  expect(heard.slice(2)).toEqual(['Jazz', ''])
})
