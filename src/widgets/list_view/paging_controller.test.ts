import { afterEach, beforeEach, expect, test } from 'vitest'
import { int, list as listOf, readLeniently, record } from '#/model/record'
import { StateObject } from '#/state/state_object'
import { type Page, PagingController } from './paging_controller'

interface Room {
  id: number
  title?: string
}
const rooms = (...ids: number[]): Room[] => ids.map((id) => ({ id }))

/** Requests without a response. The tests answer them in any order. */
let asked: { page: number; before: number | undefined; answer(page: Page<Room>): void; fail(): void }[]

class RoomList extends PagingController<Room> {
  protected override pageSize = 2
  idOf = (room: Room) => room.id
  protected load(page: number, before?: Room) {
    return new Promise<Page<Room>>((answer, reject) =>
      asked.push({ page, before: before?.id, answer, fail: () => reject(new Error('no network')) }),
    )
  }
}
const roomListProvider = RoomList.provider('roomListProvider')
const turn = () => new Promise((resolve) => setTimeout(resolve))

let list: RoomList
beforeEach(() => {
  asked = []
  StateObject.onFailure = () => {}
  list = roomListProvider()
  list.listen()
})
afterEach(StateObject.reset)

const ids = () => list.items.map(({ id }) => id)
const answer = async (...pages: Page<Room>[]) => {
  for (const page of pages) {
    asked.shift()!.answer(page)
    await turn()
    void list.more()
  }
}

test.each<[string, Page<Room>[], number[]]>([
  ['a short page', [rooms(1, 2), rooms(3)], [1, 2, 3]],
  ['an empty page', [rooms(1, 2), []], [1, 2]],
  [
    'as many items as its total',
    [
      { list: rooms(1), total: 2 },
      { list: rooms(2), total: 2 },
    ],
    [1, 2],
  ],
  [
    'the flag `hasMore: false`',
    [
      { list: rooms(1), hasMore: true },
      { list: rooms(2), hasMore: false },
    ],
    [1, 2],
  ],
  ['a page without a list', [{ list: rooms(1), hasMore: true }, { hasMore: true }], [1]],
  ['a page that only repeats items', [rooms(1, 2), rooms(1, 2), rooms(1, 2)], [1, 2]],
])('a list ends with %s', async (_, pages, expected) => {
  await answer(...pages)
  expect([ids(), list.value?.next, asked]).toEqual([expected, undefined, []])
})

test('an unreadable item doesn’t end a list', async () => {
  const page = readLeniently(
    () => listOf(record('Room', { id: int })).read([{ id: 1 }, { id: 'unreadable' }]),
    () => {},
  )
  await answer(page, rooms(3))
  expect(ids()).toEqual([1, 3])
})

test('each page is requested once, with the last item before it', async () => {
  void list.more()
  await answer(rooms(1, 2))
  void list.more()
  expect(asked).toMatchObject([{ page: 2, before: 2 }])
})

test('an item that is loaded again is updated in its old place', async () => {
  await answer(rooms(1, 2), [{ id: 2, title: 'new' }, { id: 3 }])
  expect(list.items).toEqual([{ id: 1 }, { id: 2, title: 'new' }, { id: 3 }])
})

test('a page that failed to load can be requested again', async () => {
  await answer(rooms(1, 2))
  asked.shift()!.fail()
  await turn()
  expect([ids(), list.value?.hasFailed]).toEqual([[1, 2], true])
  void list.more()
  expect(list.value?.hasFailed).toBe(false)
  await answer(rooms(3))
  expect(ids()).toEqual([1, 2, 3])
})

test('a refresh discards a page that is still loading', async () => {
  await answer(rooms(1, 2))
  const late = asked.shift()!
  const refreshed = list.refresh()
  expect(ids()).toEqual([1, 2])
  asked.shift()!.answer(rooms(8, 9))
  await refreshed
  late.answer(rooms(3))
  await turn()
  expect([ids(), list.value?.next]).toEqual([[8, 9], 2])
})

test('after a failed refresh, the old items stay and the next page can be loaded', async () => {
  await answer(rooms(1, 2))
  const refreshed = list.refresh()
  asked.pop()!.fail()
  await refreshed
  expect(list.state.error).toEqual(new Error('no network'))
  list.edit(() => rooms(2))
  await answer(rooms(3))
  expect([ids(), list.value?.next]).toEqual([[2, 3], undefined])
})

test('an item that is added during a refresh appears only once', async () => {
  await answer(rooms(1, 2))
  const refreshed = list.refresh()
  list.edit((items) => [{ id: 3 }, ...items])
  asked.pop()!.answer(rooms(3, 1))
  await refreshed
  expect(ids()).toEqual([3, 1])
})

test('after an item is removed, the next page skips no item', async () => {
  await answer(rooms(1, 2), rooms(3, 4))
  list.drop(2) // the server's pages are now 1, 3 | 4, 5 | 6
  void list.more()
  asked.shift() // the request for page 3, which is obsolete
  expect(asked).toMatchObject([{ page: 2, before: 4 }])
  await answer(rooms(4, 5), rooms(6))
  expect([ids(), list.value?.next]).toEqual([[1, 3, 4, 5, 6], undefined])
})

test('an item that is removed during a refresh stays removed', async () => {
  await answer(rooms(1, 2), rooms(3))
  const refreshed = list.refresh()
  list.drop(2)
  expect(ids()).toEqual([1, 3])
  asked.shift()!.answer(rooms(1, 2)) // the response is older than the removal
  await refreshed
  expect(ids()).toEqual([1])
  void list.more()
  expect(asked).toMatchObject([{ page: 1 }])
})
