// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { peer } from '#/testing/test_peer'
import {
  addVipBackground,
  voiceRoomBackgroundListProvider,
  voiceRoomBackgroundSelectorProvider,
  voiceRoomVipBackgroundProvider,
  wearBackground,
} from './room_background'

const [ana, roomId] = [1001, '500']

test('if the server refuses a background, the room keeps the picture that its owner has uploaded', async () => {
  const states = [
    roomInfoDataProvider(roomId),
    voiceRoomBackgroundListProvider(roomId),
    voiceRoomVipBackgroundProvider(roomId),
  ]
  for (const state of [...states, voiceRoomBackgroundSelectorProvider(roomId)]) state.listen()
  await roomInfoDataProvider(roomId).future
  await addVipBackground(roomId, 'own.webp')
  const isOwnShown = async () =>
    (await peer.as<{ status: boolean }>(ana, 'GET /api/vip/background', { uid: ana })).status
  await expect.poll(() => voiceRoomVipBackgroundProvider(roomId).value?.status).toBe(true)
  const [prop] = await voiceRoomBackgroundListProvider(roomId).future

  peer.script('/api/backpack/use/goods', { code: 1000, message: 'Not now' })
  await wearBackground(roomId, prop!, true).catch(() => {})
  expect(await isOwnShown()).toBe(true)
  expect(await wearBackground(roomId, prop!, true)).toBe(true)
  expect(await isOwnShown()).toBe(false)
})
