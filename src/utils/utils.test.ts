import { expect, test } from 'vitest'
import { VomoFileUtil } from './files/vomo_file_util'
import { CommonUtils } from './links/common_utils'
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
})
