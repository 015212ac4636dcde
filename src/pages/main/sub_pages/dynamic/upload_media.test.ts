import { expect, test } from 'vitest'
import { extensionOf } from './upload_media'

test.each([
  [new File([], 'A day.by the sea.MP4', { type: 'video/mp4' }), 'mp4'],
  [new File([], 'without an ending', { type: 'image/png' }), 'png'],
  [new Blob([], { type: 'video/mp4;codecs=avc1' }), 'mp4'],
  [new Blob([], { type: 'image/jpeg' }), 'jpg'],
  [new Blob([], { type: 'video/quicktime' }), 'mov'],
  [new File([], 'converted before the upload.avif', { type: 'image/avif' }), 'jpg'],
])('an uploaded file has the usual extension for its name or type', (file, extension) => {
  expect(extensionOf(file)).toBe(extension)
})
