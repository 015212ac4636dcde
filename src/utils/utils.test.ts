import { expect, test } from 'vitest'
import { VomoFileUtil } from './files/vomo_file_util'
import { CommonUtils } from './links/common_utils'
import { readJson } from './read_json'
import { nationalNumber } from './text/digits_in'

test.each([
  ['a.b.PNG', 'image'],
  ['clip.Mov', 'video'],
  ['a.jpg?x=1', 'unknown'],
  ['png', 'image'],
])('%s is of the kind %s', (name, kind) => expect(VomoFileUtil.getFileType(name)).toBe(kind))

test('paths come apart', () => {
  expect(['a\\b\\c.txt', 'a/b/', 'c.txt', ''].map(VomoFileUtil.removeFileNameFromPath)).toEqual([
    'a/b/',
    'a/b/',
    '',
    '',
  ])
  expect(['a.b.c', 'a'].map(VomoFileUtil.removeLastExtension)).toEqual(['a.b', 'a'])
})

test('parameters join those of an address', () => {
  const address = CommonUtils.changeToURL('https://web.test/page?a=1&b=2', { b: 'ä/&', c: '3' })
  expect([...new URL(address).searchParams]).toEqual([
    ['a', '1'],
    ['b', 'ä/&'],
    ['c', '3'],
  ])
})

test.each([
  ['555 0001', '5550001'],
  ['+966 555 0001', '5550001'],
  ['00966-555-0001', '5550001'],
  ['966 555 0001', '9665550001'],
  ['+١٢ ٣٤', '1234'],
])('the phone number %s of a Saudi is %s', (text, digits) => {
  expect(nationalNumber(text, '966')).toBe(digits)
  expect(Array.from(text).reduce((typed, key) => nationalNumber(typed + key, '966'), '')).toBe(digits)
})

test('only ids may be longer than a number holds, wherever they stand', () => {
  const note = JSON.stringify({ msg: '{"id":1790000000000000001}', gold: 12 })
  expect(readJson(`{"id": 1790000000000000001, "list":[{"partyId":1790000000000000002}], "uid":7}`)).toEqual({
    id: '1790000000000000001',
    list: [{ partyId: '1790000000000000002' }],
    uid: 7,
  })
  expect(readJson(readJson(note).msg)).toEqual({ id: '1790000000000000001' })
  expect(readJson('{"gold":1790000000000000001,"roomId":"1790000000000000001"}')).toEqual({
    gold: 1790000000000000000,
    roomId: '1790000000000000001',
  })
})
