// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { RoomManager } from '#/services/room_manager/room_manager'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { luckyBagListProvider } from './lucky_bag_list'

vi.setConfig({ testTimeout: 20_000 }) // a bag opens after a second at the earliest
const ROOM = '502'
const list = () => luckyBagListProvider(ROOM)
const open = () => overlay.state.dialogs.filter(({ tag }) => tag === 'LuckyBagOpenDialog')
const put = (countdown: number) =>
  peer.as(1003, 'POST /api/redPacket/push', { roomId: ROOM, type: 0, gold: 100, numberOfRecipients: 1, countdown })

const stayIn = (room: string) => vi.spyOn(RoomManager.prototype, 'currentRoomID', 'get').mockReturnValue(room)

beforeEach(async () => {
  stayIn(ROOM)
  list().listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  await list().future
})
afterEach(() => {
  overlay.dismissAll({ force: true })
  StateObject.reset()
})

test('a bag opens only once when its time is up, even if the server still lists it', async () => {
  await put(1)
  await vi.waitFor(() => expect(list().value).toHaveLength(1))
  await vi.waitFor(() => expect(open()).toHaveLength(1), 4000)
  list().refresh()
  await vi.waitFor(() => expect(list().state.isLoading).toBe(true))
  expect(await list().future).toEqual([])
  open()[0]!.end()
  await put(60)
  await vi.waitFor(() => expect(list().value).toHaveLength(1))
  expect(open()).toEqual([])
})

test('bags are kept after a failed reload', async () => {
  await put(60)
  await vi.waitFor(() => expect(list().value).toHaveLength(1))
  peer.script('/api/redPacket/list', { code: 500 })
  list().refresh()
  await vi.waitFor(() => expect(list().state.error).toBeDefined())
  expect(list().value).toHaveLength(1)
})

test('bags wait while the user is giving gifts, and then open one after the other', async () => {
  const end = isGivingProvider().begin()
  await put(0)
  await put(0)
  await vi.waitFor(() => expect(peer.requests('/api/redPacket/list').length).toBeGreaterThan(2))
  await vi.waitFor(() => expect(list().value).toEqual([]), 4000)
  expect(open()).toEqual([])
  end()
  await vi.waitFor(() => expect(open()).toHaveLength(1))
  const [first] = open()
  first!.end()
  await vi.waitFor(() => expect(open()).toHaveLength(1))
  expect(open()[0]).not.toBe(first)
})

test("a bag isn't shown after the user has left the room", async () => {
  await put(1)
  await vi.waitFor(() => expect(list().value).toHaveLength(1))
  stayIn('')
  await vi.waitFor(() => expect(list().value).toEqual([]), 4000)
  await vi.dynamicImportSettled()
  expect(open()).toEqual([])
})
