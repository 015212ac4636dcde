import { zipSync, zlibSync } from 'fflate'
import { expect, test } from 'vitest'
import { encodeMovie, writeSvga } from '../../../e2e/players/write_svga'
import { frameSize, parseSvga } from './vomo_parser'

const params = { width: 100, height: 50, fps: 30, frames: 5 }
const written = (movie: object) => writeSvga({ params, ...movie })
const parse = (movie: object) => parseSvga(written(movie))
const keep = { type: 3 }
const path = (d: string) => ({ path: { d }, styles: { fill: { a: 1, d: 0.5 } } })

test('pictures, sizes and frames are read, and missing values get their defaults', () => {
  const layout = { c: 20, d: 10 }
  const movie = parse({
    params: { ...params, fps: 0 },
    images: { a: new Uint8Array([1, 2, 3]), b: new Uint8Array() },
    audios: [{ audioKey: 'song', startFrame: 300 }],
    sprites: [
      {
        imageKey: 'a',
        matteKey: 'm',
        frames: [{ layout }, { alpha: 0 }, { alpha: 0.5, transform: { a: 2, d: 3, tx: 4 }, clipPath: 'M0 0L9 9' }],
      },
      { frames: [{ layout }] },
    ],
  })
  expect(movie).toMatchObject({ width: 100, height: 50, rate: 20, frameCount: 5, clips: [{ path: 'M0 0L9 9' }] })
  expect([...movie.pictures]).toEqual([
    ['a', new Uint8Array([1, 2, 3])],
    ['b', new Uint8Array()],
  ])
  expect(movie.sprites.map(({ key }) => key)).toEqual(['a'])
  const { frames } = movie.sprites[0]!
  expect([0, 1, 2].map((frame) => [...frames.slice(frame * frameSize, (frame + 1) * frameSize)])).toEqual([
    [1, 20, 10, 1, 0, 0, 1, 0, 0, -1, -1],
    [0, 0, 0, 1, 0, 0, 1, 0, 0, -1, -1],
    [0.5, 0, 0, 2, 0, 0, 3, 4, 0, 0, -1],
  ])
})

test('a frame that keeps its shapes shows the last ones of the same sprite', () => {
  const movie = parse({
    sprites: [
      {
        imageKey: 'a',
        frames: [
          { shapes: [path('A')] },
          {},
          { shapes: [keep] },
          { shapes: [path('B'), path('C')] },
          { shapes: [keep] },
        ],
      },
      { imageKey: 'a', frames: [{ shapes: [keep, path('D')] }, { shapes: [keep] }] },
    ],
  })
  const drawn = movie.sprites.map(({ frames }) =>
    Array.from({ length: frames.length / frameSize }, (_, i) =>
      (movie.shapes[frames[(i + 1) * frameSize - 1]!] ?? [])
        .map(({ outline }) => 'path' in outline && outline.path)
        .join(''),
    ),
  )
  expect(drawn).toEqual([
    ['A', '', 'A', 'BC', 'BC'],
    ['D', 'D'],
  ])
})

test('shapes are read with their fills, strokes and dashes', () => {
  const style = { stroke: { a: 1, d: 1 }, strokeWidth: 2, cap: 1, join: 2, dash1: 0.5 }
  const shapes = [
    { type: 1, rect: { a: 1, b: 2, c: 3, d: 4, tx: 5 }, styles: style, transform: { a: 1, d: 1, ty: 9 } },
    { type: 2, ellipse: { a: 1, b: 2, c: 3, d: 4 }, styles: { ...style, strokeWidth: 0, fill: { a: 1, d: 0.5 } } },
  ]
  const stroke = { color: 'rgb(255 0 0 / 1)', width: 2, cap: 'round', join: 'bevel', miterLimit: 1 }
  expect(parse({ sprites: [{ imageKey: 'a', frames: [{ shapes }] }] }).shapes).toEqual([
    [
      {
        outline: { x: 1, y: 2, width: 3, height: 4, corner: 5 },
        matrix: [1, 0, 0, 1, 0, 9],
        stroke: { ...stroke, dash: [1, 0.1], dashOffset: 0 },
      },
      { outline: { x: 1, y: 2, radiusX: 3, radiusY: 4 }, fill: 'rgb(255 0 0 / 0.5)' },
    ],
  ])
})

const whole = written({ sprites: [{ imageKey: 'a', frames: [{ clipPath: 'M0 0L9 9' }] }] })
test.each([
  ['an older file, which is a zip archive', zipSync({ 'movie.spec': whole })],
  ['half a file', whole.slice(0, whole.length / 2)],
  ['a file of another kind', zlibSync(new TextEncoder().encode('{"v":"5.5","layers":[]}'))],
  ['a message that is cut off', zlibSync(encodeMovie({ params }).slice(0, -1))],
  ['a movie without frames', written({ params: { ...params, frames: 0 } })],
  ['an empty file', new Uint8Array()],
])('%s is rejected', (_, file) => {
  expect(() => parseSvga(file)).toThrow()
})

test('a small file that unpacks to more than 128 MB is rejected', () => {
  expect(() => parseSvga(zlibSync(new Uint8Array(2 ** 27 + 1), { level: 1 }))).toThrow('too large')
}, 30_000)
