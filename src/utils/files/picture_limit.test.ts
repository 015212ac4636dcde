import { expect, test } from 'vitest'
import { pictureLimit } from './picture_limit'

const text = (letters: string) => [...letters].map((letter) => letter.charCodeAt(0))
const webp = (kind: string) => [...text('RIFF'), 0, 0, 0, 0, ...text(`WEBP${kind}`), 0, 0, 0, 0]
/** The bytes of a number, the least significant one first. */
const number = (value: number, bytes: number) => Array.from({ length: bytes }, (_, i) => (value >>> (8 * i)) & 255)
const big = (value: number, bytes: number) => number(value, bytes).reverse()

test.each<[string, (side: number) => number[]]>([
  ['PNG', (side) => [0x89, ...text('PNG\r\n\x1a\n'), 0, 0, 0, 13, ...text('IHDR'), ...big(side, 4), ...big(side, 4)]],
  ['JPEG', (side) => [...big(0xffd8ffe0, 4), 0, 3, 9, ...big(0xffc20011, 4), 8, ...big(side, 2), ...big(side, 2)]],
  [
    'JPEG with fill bytes between its segments',
    (side) => [
      ...big(0xffd8ffff, 4),
      ...big(0xe0000309, 4),
      ...big(0xff01ffc2, 4),
      ...big(0x1108, 3),
      ...big(side, 2),
      ...big(side, 2),
    ],
  ],
  ['lossy WebP', (side) => [...webp('VP8 '), 0, 0, 0, 0x9d, 1, 0x2a, ...number(side, 2), ...number(side, 2)]],
  ['lossless WebP', (side) => [...webp('VP8L'), 0x2f, ...number((side - 1) * 0x4001, 4)]],
  ['extended WebP', (side) => [...webp('VP8X'), 16, 0, 0, 0, ...number(side - 1, 3), ...number(side - 1, 3)]],
])('a %s may be decoded only if its header gives at most 4096 pixels for each side', (_, headOf) => {
  const mayUnpack = (side: number) => pictureLimit()(Uint8Array.from(headOf(side)))
  expect([1, 4096, 4097, 16_000].map(mayUnpack)).toEqual([true, true, false, false])
})

test('at most eight large pictures of a film may be decoded, and none without a readable size', () => {
  const mayUnpack = pictureLimit()
  const head = Uint8Array.from([0x89, ...text('PNG'), ...Array(12).fill(0), ...big(4096, 4), ...big(4096, 4)])
  expect(Array.from({ length: 100 }, () => mayUnpack(head)).filter(Boolean)).toHaveLength(8)
  for (const other of ['', 'GIF89a', 'BM', '<svg/>']) expect(pictureLimit()(Uint8Array.from(text(other)))).toBe(false)
})
