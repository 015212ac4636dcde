import { zipSync, zlibSync } from 'fflate'
import protobuf from 'protobufjs'
import { expect, test } from 'vitest'
import { frameSize, parseSvga } from './vomo_parser'

const { root } = protobuf.parse(`syntax = "proto3";
  message Numbers { optional float a = 1; float b = 2; float c = 3; float d = 4; float tx = 5; float ty = 6; }
  message Params { float width = 1; float height = 2; int32 fps = 3; int32 frames = 4; }
  message Path { string d = 1; }
  message Style { Numbers fill = 1; Numbers stroke = 2; float strokeWidth = 3; int32 cap = 4; int32 join = 5;
    float miterLimit = 6; float dash1 = 7; float dash2 = 8; float dash3 = 9; }
  message Shape { int32 type = 1; Path path = 2; Numbers rect = 3; Numbers ellipse = 4; Style styles = 10; Numbers transform = 11; }
  message Frame { optional float alpha = 1; Numbers layout = 2; Numbers transform = 3; string clipPath = 4; repeated Shape shapes = 5; }
  message Sprite { string imageKey = 1; repeated Frame frames = 2; string matteKey = 3; }
  message Audio { string audioKey = 1; int32 startFrame = 2; }
  message Movie { string version = 1; Params params = 2; map<string, bytes> images = 3; repeated Sprite sprites = 4; repeated Audio audios = 5; }`)
const Movie = root.lookupType('Movie')
const params = { width: 100, height: 50, fps: 30, frames: 5 }
const written = (movie: object) => zlibSync(Movie.encode(Movie.fromObject({ params, ...movie })).finish())
const parse = (movie: object) => parseSvga(written(movie))
const keep = { type: 3 }
const path = (d: string) => ({ path: { d }, styles: { fill: { a: 1, d: 0.5 } } })

test('pictures, sizes and what a frame leaves out', () => {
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
    ],
  })
  expect(movie).toMatchObject({ width: 100, height: 50, rate: 20, frameCount: 5, clips: [{ path: 'M0 0L9 9' }] })
  expect([...movie.pictures]).toEqual([
    ['a', new Uint8Array([1, 2, 3])],
    ['b', new Uint8Array()],
  ])
  const { key, frames } = movie.sprites[0]!
  expect(key).toBe('a')
  expect([0, 1, 2].map((frame) => [...frames.slice(frame * frameSize, (frame + 1) * frameSize)])).toEqual([
    [1, 20, 10, 1, 0, 0, 1, 0, 0, -1, -1],
    [0, 0, 0, 1, 0, 0, 1, 0, 0, -1, -1],
    [0.5, 0, 0, 2, 0, 0, 3, 4, 0, 0, -1],
  ])
})

test('a frame keeps the shapes before it, those of its own sprite', () => {
  const movie = parse({
    sprites: [
      {
        frames: [
          { shapes: [path('A')] },
          {},
          { shapes: [keep] },
          { shapes: [path('B'), path('C')] },
          { shapes: [keep] },
        ],
      },
      { frames: [{ shapes: [keep, path('D')] }, { shapes: [keep] }] },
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

test('fills, strokes and dashes', () => {
  const style = { stroke: { a: 1, d: 1 }, strokeWidth: 2, cap: 1, join: 2, dash1: 0.5 }
  const shapes = [
    { type: 1, rect: { a: 1, b: 2, c: 3, d: 4, tx: 5 }, styles: style, transform: { a: 1, d: 1, ty: 9 } },
    { type: 2, ellipse: { a: 1, b: 2, c: 3, d: 4 }, styles: { ...style, strokeWidth: 0, fill: { a: 1, d: 0.5 } } },
  ]
  const stroke = { color: 'rgb(255 0 0 / 1)', width: 2, cap: 'round', join: 'bevel', miterLimit: 0 }
  expect(parse({ sprites: [{ frames: [{ shapes }] }] }).shapes).toEqual([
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
  ['another message', zlibSync(new TextEncoder().encode('{"v":"5.5","layers":[]}'))],
  ['a message that is cut off', zlibSync(Movie.encode(Movie.fromObject({ params })).finish().slice(0, -1))],
  ['a movie without frames', written({ params: { ...params, frames: 0 } })],
  ['nothing', new Uint8Array()],
])('%s is refused', (_, file) => {
  expect(() => parseSvga(file)).toThrow()
})
