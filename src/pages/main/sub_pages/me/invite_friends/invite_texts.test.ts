import { expect, test } from 'vitest'
import { inUTC3 } from './invite_friends_details_page'

test.each([
  ['2026-12-21T04:51:00Z', '2026-12-21 07:51'],
  ['2026-12-21T23:30:00+01:00', '2026-12-22 01:30'],
  ['2026-12-21T04:51:00', '2026-12-21 04:51'],
  ['2026-12-21 04:51:00', '2026-12-21 04:51'],
  ['soon', ''],
])('%s is shown as %j in the time zone of the server', (time, text) => expect(inUTC3(time)).toBe(text))
