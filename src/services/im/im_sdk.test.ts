import { expect, test } from 'vitest'
import { type ImMessage, latestOf } from './im_sdk'

const message = (status: ImMessage['status'], isPeerRead = false) => ({ status, isPeerRead }) as ImMessage

test.each([
  [message('sending'), message('sent'), message('sent')],
  [message('failed'), message('sending'), message('sending')],
  [message('sent'), message('failed'), message('sent')],
  [message('sent'), message('sending', true), message('sent', true)],
  [message('sent', true), message('sent'), message('sent', true)],
])('a message stored as %o and reported as %o becomes %o', (known, news, latest) => {
  expect(latestOf(known, news)).toEqual(latest)
})
