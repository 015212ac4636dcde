import { expect, test } from 'vitest'
import { withoutSecrets } from './without_secrets'

const parseError = () => {
  try {
    JSON.parse('I love you')
  } catch (error) {
    return `exception:${error}`
  }
}

test.each([
  ['url=https://vomo.app/h5/wallet?token=1001.abc&uid=7, code=0', '1001.abc'],
  ['load error: url=wss://vomo.app/link#key', 'key'],
  ['{"passwd": "hunter2", "uid": 7}', 'hunter2'],
  ['authorization: Bearer abc.def', 'abc'],
  ['userSig=eJyrVgrx', 'eJyr'],
  ['phone: 5550001', '5550001'],
  ['a code was sent to +966 55 500 01', '500'],
  [parseError(), 'love'],
])('the secret is removed from the log entry "%s"', (record, secret) => {
  expect(record).toContain(secret)
  expect(withoutSecrets(record!)).not.toContain(secret)
})

test('an entry without secrets is logged unchanged', () => {
  const record = [
    'event:response_error',
    'msg:https://vomo.app/tesk/api/room/inRoom code=10003 message=Too few coins',
    'exception:TypeError: RoomInfo.roomId: expected string, got null',
    'at enter (https://localhost/code/room-4f2a.js:1:20345)',
    'uid=1001 roomId=500 duration=1798832363674ms',
  ].join('\n')
  expect(withoutSecrets(record)).toBe(record)
})
