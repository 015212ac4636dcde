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
])('the type of the file %s is %s', (name, kind) => expect(VomoFileUtil.getFileType(name)).toBe(kind))

test('the folder of a path keeps its last slash, and only the last extension is removed from a name', () => {
  expect(['a\\b\\c.txt', 'a/b/', 'c.txt', ''].map(VomoFileUtil.removeFileNameFromPath)).toEqual([
    'a/b/',
    'a/b/',
    '',
    '',
  ])
  expect(['a.b.c', 'a'].map(VomoFileUtil.removeLastExtension)).toEqual(['a.b', 'a'])
})

test('new parameters are added to an address, and replace those with the same name', () => {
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
])('the phone number %s with the country code 966 becomes %s, whether it is pasted or typed', (text, digits) => {
  expect(nationalNumber(text, '966')).toBe(digits)
  expect(Array.from(text).reduce((typed, key) => nationalNumber(typed + key, '966'), '')).toBe(digits)
})

test('ids that are too long for a number become strings at any depth, other fields stay numbers', () => {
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
