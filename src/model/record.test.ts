import { expect, test } from 'vitest'
import { serverPage, serverResponse } from './common/server_response'
import {
  anyJson,
  bool,
  enumOf,
  equal,
  int,
  isComplete,
  jsonObject,
  key,
  list,
  mainList,
  opt,
  or,
  placedList,
  plainRecord,
  readLeniently,
  real,
  record,
  text,
} from './record'

const Role = enumOf('Role', { audience: 'ROOM_AUDIENCE', owner: 'ROOM_OWNER' })
class User extends record('User', { uid: int, nick: text, gender: int, avatar: opt(text) }) {}
class Member extends record('Member', { user: User, role: Role, until: opt(int) }) {}
class Seat extends record('Seat', { position: int, member: opt(Member), isLock: bool }) {}
class Seats extends record('Seats', { list: list(Seat) }) {}

const SendType = enumOf('SendType', { single: 1, onRoom: 3 })
class Gift extends record('Gift', {
  sendType: SendType,
  uids: list(int),
  multiply: real,
  combo: or(text, ''),
  from: opt(jsonObject),
  data: anyJson,
}) {}
class Room extends record('Room', { detail: key('roomInfoDTO', User) }) {}
class Award extends plainRecord('Award', { id: opt(int) }) {}

const user = { uid: 7.9, nick: 'Ana', gender: -1.5, extra: 1 }
const seat = { position: 0, isLock: false, member: { user, role: 'ROOM_OWNER' } }

test('a record is read from JSON and written again: fractions are cut off, unknown keys are ignored', () => {
  expect(JSON.stringify(User.fromJson(user))).toBe('{"uid":7,"nick":"Ana","gender":-1,"avatar":null}')
  expect(User.fromJson({ ...user, uid: -0.4 }).uid).toBe(0)
  expect(JSON.stringify(Room.fromJson({ roomInfoDTO: user }))).toContain('{"roomInfoDTO":{"uid":7')
  const seats = Seats.fromJson({ list: [seat] })
  expect(Seats.fromJson(JSON.parse(JSON.stringify(seats))).equals(seats)).toBe(true)
  expect(seats.list[0]?.member?.role).toBe(Role.owner)
  expect(`${seats}`).toBe(
    'Seats(list: [Seat(position: 0, member: Member(user: User(uid: 7, nick: Ana, gender: -1, avatar: null), role: Role.owner, until: null), isLock: false)])',
  )
  expect(() => (seats.list as unknown[]).push(1)).toThrow(TypeError)
  expect(seats.list[0]?.copyWith({ isLock: true }).isLock).toBe(true)
})

test('a response contains one record, a page of records, or nothing', () => {
  const envelope = { code: 200, message: '', timestamp: '1' }
  expect(serverResponse(Seat).fromJson({ ...envelope, data: seat }).data?.member?.user.nick).toBe('Ana')
  expect(
    serverResponse(serverPage(User)).fromJson({ ...envelope, data: { total: 1, list: [user] } }).data?.list?.[0]?.uid,
  ).toBe(7)
  expect(serverResponse(Seat).fromJson(envelope).data).toBeNull()
})

test.each([
  ['null in a list', () => Seats.fromJson({ list: [null] }), 'Seats.list: expected Seat, got null'],
  [
    'a string instead of a number',
    () => User.fromJson({ ...user, uid: '2' }),
    'User.uid: expected integer, got string',
  ],
  ['a missing string', () => User.fromJson({ uid: 1, gender: 1 }), 'User.nick: expected string, got null'],
  [
    'a number instead of an optional string',
    () => Gift.fromJson({ sendType: 1, uids: [], multiply: 2, combo: 5 }),
    'Gift.combo: expected string, got number',
  ],
  [
    'a missing value of an enumeration',
    () => Member.fromJson({ user }),
    /^A value must be provided. Supported values: ROOM_AUDIENCE, ROOM_OWNER$/,
  ],
  [
    'an unknown value of an enumeration',
    () => Gift.fromJson({ sendType: 5, uids: [], multiply: 2 }),
    /^`5` is not one of the supported values: 1, 3$/,
  ],
])('%s is an error', (_, read, message) => expect(read).toThrow(message))

test('records are equal if they have the same class and equal fields', () => {
  const gift = Gift.fromJson({ sendType: 3.0, uids: [1, 2.7], multiply: 2, from: { a: 1, b: [2] } })
  expect(`${gift}`).toBe(
    'Gift(sendType: SendType.onRoom, uids: [1, 2], multiply: 2.0, combo: , from: {a: 1, b: [2]}, data: null)',
  )
  expect(gift.equals(Gift.fromJson({ sendType: 3, uids: [1, 2], multiply: 2, from: { b: [2], a: 1 } }))).toBe(true)
  expect(gift.equals(Gift.fromJson({ sendType: 3, uids: [2, 1], multiply: 2, from: { b: [2], a: 1 } }))).toBe(false)
  expect(gift.copyWith({ multiply: NaN }).equals(gift.copyWith({ multiply: NaN }))).toBe(true)
  expect(equal([User.fromJson(user)], [User.fromJson(user)])).toBe(true)
  expect(Award.fromJson({}).equals(Award.fromJson({}))).toBe(false)
  expect(equal(new Date(1), new Date(2))).toBe(false)
})

test.each([
  ['list', list(int), [1, 3], []],
  ['mainList', mainList(int), [1, 3], 'fails'],
  ['placedList', placedList(int, (place) => -place), [1, -1, 3], 'fails'],
])('an unreadable item in a response is skipped, replaced or an error: %s', (_, kind, someRead, noneRead) => {
  const errors: unknown[] = []
  const inReply = (json: unknown) =>
    readLeniently(
      () => kind.read(json),
      (error) => errors.push(error),
    )
  const read = inReply([1, 'two', 3])
  expect([read, errors.length]).toEqual([someRead, 1])
  expect([isComplete(read), isComplete(inReply([1, 2]))]).toEqual([read.length === 3, true])
  if (noneRead === 'fails') expect(() => inReply(['one', 'two'])).toThrow('expected integer')
  else expect(inReply(['one', 'two'])).toEqual(noneRead)
  expect(() => kind.read([1, 'two'])).toThrow('expected integer')
})
