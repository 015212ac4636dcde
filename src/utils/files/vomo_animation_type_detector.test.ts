import { readFileSync } from 'node:fs'
import { strToU8, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { getAnimationType, readLottie } from './vomo_animation_type_detector'

const asset = (name: string) => new Blob([readFileSync(`public/assets/animations/${name}`)])
const lottie = readFileSync('public/assets/animations/lottie_mic_wave.json')

test.each([
  ['svga', asset('pk_win.svga')],
  ['svga', new Blob([asset('pk_win.svga')], { type: 'image/png' })],
  ['pag', asset('pk_indicator.pag')],
  ['vap', asset('lucky_bag_chest.mp4')],
  ['lottie', new Blob([lottie])],
  ['lottie', new Blob([zipSync({ 'pictures/a.png': strToU8('a'), 'animation.json': lottie })])],
  ['unknown', new Blob([zipSync({ 'movie.spec': strToU8('{}') })])],
  ['unknown', new Blob(['{"v": 1, "layers": []}'])],
  ['unknown', new Blob(['{ no JSON'])],
  ['unknown', new Blob(['PK, a text'])],
  ['unknown', new Blob([])],
  ['webp', new Blob(['RIFF'], { type: 'image/webp' })],
  ['avif', new Blob(['\0\0\0\x20ftypavif'], { type: 'image/avif' })],
  ['svg+xml', new Blob(['<svg/>'], { type: 'image/svg+xml; charset=utf-8' })],
])('the type of the file is detected as "%s" (%#)', async (type, file) => {
  expect(await getAnimationType(file)).toBe(type)
})

test('a Lottie film keeps the pictures of its archive, and loads nothing from other hosts', async () => {
  const png = new Uint8Array([0x89, ...strToU8('PNG'), ...Array(15).fill(0), 9, 0, 0, 0, 9]) // 9 × 9 pixels
  const inside = `data:;base64,${btoa(String.fromCharCode(...png))}`
  const elsewhere = { u: 'https://elsewhere.test/', p: 'a.webp' }
  const given = [
    { u: 'images/', p: 'a.png' },
    { p: inside, e: 1 },
    { layers: [] },
    elsewhere,
    { p: `https://elsewhere.test/?${inside}`, e: 1 },
    { ...elsewhere, t: 3 }, // a data file that the player would load
  ]
  const animation = {
    ...JSON.parse(`${lottie}`),
    assets: given,
    fonts: { list: [{ fFamily: 'A', fOrigin: 'g', fPath: 'https://elsewhere.test/a.css' }] },
  }
  const archive = zipSync({ 'images/a.png': png, 'data.json': strToU8(JSON.stringify(animation)) })
  const { assets, fonts } = (await readLottie(new Blob([archive])))!
  expect(assets!.map(({ p }) => p)).toEqual([inside, inside, undefined, 'data:,', 'data:,', 'data:,'])
  expect(assets!.every(({ p, e }) => e === 1 || !p)).toBe(true)
  expect(fonts).toEqual({ list: [{ fFamily: 'A', fOrigin: 'g', fPath: '' }] })
})
