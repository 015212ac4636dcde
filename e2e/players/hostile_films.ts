import { zipSync, zlibSync } from 'fflate'
import { writePng } from '../kit/write_png'
import { encodeMovie, writeSvga } from './write_svga'

/** An SVG that claims a small size, but draws a million squares. */
export const unfolding = `<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90"><defs><path id="a0" d="M0 0h9v9z"/>${Array.from(
  { length: 6 },
  (_, i) => `<g id="a${i + 1}">${`<use href="#a${i}"/>`.repeat(10)}</g>`,
).join('')}</defs><use href="#a6"/></svg>`

const still = (k: unknown) => ({ a: 0, k })
const place = { o: still(100), r: still(0), p: still([0, 0]), a: still([0, 0]), s: still([100, 100]) }
const layer = { ty: 4, ind: 1, ip: 0, op: 30, st: 0, bm: 0, ks: place }
const group = (...shapes: object[]) => ({
  ty: 'gr',
  it: [
    ...shapes,
    { ty: 'fl', c: still([1, 0, 0, 1]), o: still(100), r: 1 },
    { ty: 'tr', ...place, sk: still(0), sa: still(0) },
  ],
})
const square = group({ ty: 'rc', d: 1, s: still([10, 10]), p: still([5, 5]), r: still(0) })
const star = { ty: 'sr', sy: 2, d: 1, p: still([5, 5]), r: still(0), or: still(9), os: still(0) }
const repeat = (copies: unknown, from = 0) => ({
  ty: 'rp',
  c: copies,
  o: still(from),
  m: 1,
  tr: { ty: 'tr', ...place, p: still([1, 0]), so: still(100), eo: still(100) },
})
const lottie = (layers: object[], more = {}) =>
  JSON.stringify({ v: '5.7.0', fr: 30, ip: 0, op: 30, w: 375, h: 812, assets: [], layers, ...more })
const shapes = (...shapes: object[]) => lottie([{ ...layer, shapes }])
const text = (t: string, more = {}) =>
  lottie(
    [
      {
        ...layer,
        ty: 5,
        t: {
          d: { k: [{ t: 0, s: { s: 20, f: 'A', t, j: 0, tr: 0, lh: 20, ls: 0, fc: [1, 0, 0], ...more } }] },
          p: {},
          m: { g: 1, a: still([0, 0]) },
          a: [],
        },
      },
    ],
    {
      fonts: { list: [{ fName: 'A', fFamily: 'Arial', fStyle: 'Regular', ascent: 70 }] },
      chars: [...'Helo'].map((ch) => ({
        ch,
        size: 20,
        style: 'Regular',
        w: 60,
        fFamily: 'Arial',
        data: { shapes: [{ ty: 'gr', it: [] }] },
      })),
    },
  )

const params = { width: 375, height: 812, fps: 20, frames: 20 }
const frame = { alpha: 1, layout: { c: 375, d: 812 }, transform: { a: 1, d: 1 } }
const svga = (sprites: object[], images = {}) => writeSvga({ version: '2.0', params, images, sprites })

/** Creates an SVGA film with one sprite and this many frames of two bytes each. */
function emptyFrames(count: number): Buffer {
  const size = Buffer.from([0, 0, 0, 0].map((_, i) => (((2 * count) >>> (7 * i)) & 127) | (i < 3 ? 128 : 0)))
  return Buffer.from(
    zlibSync(
      Buffer.concat([encodeMovie({ params }), Buffer.from([0x22]), size, Buffer.alloc(2 * count, '\x12\0', 'latin1')]),
    ),
  )
}

/** Small films that would take minutes or gigabytes if they were played without limits. */
export const hostileFilms: Readonly<Record<string, string | Buffer>> = {
  'copies of a shape': shapes(square, repeat(still(1e5))),
  'copies of copies': shapes(group(group(square, repeat(still(300))), repeat(still(300))), repeat(still(300))),
  'copies by a change beyond all bounds': shapes(
    square,
    repeat({ a: 1, k: [{ t: 0, s: [1], e: [1000], i: { x: [0.5], y: [1e4] }, o: { x: [0.5], y: [1e4] } }, { t: 30 }] }),
  ),
  'copies that begin far away': shapes(square, repeat(still(2), 1e9)),
  'copies by a value elsewhere': lottie([{ ...layer, shapes: [square, repeat({ ...still(1), sid: 'a' })] }], {
    slots: { a: { p: still(1e5) } },
  }),
  'a star of many points': shapes(group({ ...star, pt: still(1e9) })),
  'a zigzag of many ridges': shapes(group({ ...star, pt: still(5) }), {
    ty: 'zz',
    s: still(1),
    r: still(1e8),
    pt: still(1),
  }),
  'a line of many dashes': shapes(
    {
      ...square,
      it: [
        { ty: 'rc', d: 1, s: still([300, 300]), p: still([5, 5]), r: still(0) },
        {
          ty: 'st',
          c: still([1, 0, 0, 1]),
          o: still(100),
          w: still(1),
          lc: 1,
          lj: 1,
          d: [
            { n: 'd', v: still(0.001) },
            { n: 'g', v: still(0.001) },
          ],
        },
        { ty: 'tr', ...place, sk: still(0), sa: still(0) },
      ],
    },
    repeat(still(300)),
  ),
  'layers of layers': lottie([{ ...layer, ty: 0, refId: 'a6', w: 9, h: 9 }], {
    assets: Array.from({ length: 7 }, (_, i) => ({
      id: `a${i}`,
      layers: i
        ? Array(10).fill({ ...layer, ty: 0, refId: `a${i - 1}`, w: 9, h: 9 })
        : [{ ...layer, shapes: [square] }],
    })),
  }),
  'layers that cut each other': lottie(Array.from({ length: 3000 }, () => ({ ...layer, tt: 1, shapes: [square] }))),
  'large pictures by their names': lottie(Array(99).fill({ ...layer, ty: 2, refId: 'a' }), {
    assets: [{ id: 'a', w: 16_000, h: 16_000, e: 1, p: `data:image/png;base64,${writePng(9, 9).toString('base64')}` }],
  }),
  'a text in a box too narrow for it': text('Hello', { sz: [0, 0], ps: [0, 0] }),
  'a text without end': text('A'.repeat(1e6)),
  'an archive that unpacks to gigabytes': Buffer.from(zipSync({ 'a.json': new Uint8Array(2 ** 28) }, { level: 9 })),
  'many sprites': svga(Array(50_000).fill({ imageKey: 'a', frames: Array(20).fill(frame) }), {
    a: writePng(4000, 4000),
  }),
  'frames of two bytes': emptyFrames(6e7),
  'lines of many dashes': svga([
    {
      imageKey: 'a',
      frames: Array(20).fill({
        ...frame,
        shapes: Array(1000).fill({
          type: 2,
          ellipse: { a: 0, b: 0, c: 1e5, d: 1e5 },
          styles: { stroke: { a: 1, d: 1 }, strokeWidth: 1, dash1: 0.001, dash2: 0.001 },
        }),
      }),
    },
  ]),
  'a picture that is huge': writePng(23_000, 23_000),
  'a drawing that unfolds': unfolding,
}
