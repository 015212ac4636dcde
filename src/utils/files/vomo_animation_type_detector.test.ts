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
])('%s %#', async (type, file) => {
  expect(await getAnimationType(file)).toBe(type)
})

test('the pictures of a Lottie archive come with its animation', async () => {
  const animation = {
    ...JSON.parse(`${lottie}`),
    assets: [
      { id: 'a', u: 'images/', p: 'a.png' },
      { id: 'b', layers: [] },
    ],
  }
  const archive = zipSync({ 'images/a.png': strToU8('A'), 'data.json': strToU8(JSON.stringify(animation)) })
  const { assets } = (await readLottie(new Blob([archive])))!
  expect(assets).toEqual([
    { id: 'a', u: 'images/', p: 'data:;base64,QQ==', e: 1 },
    { id: 'b', layers: [] },
  ])
})
