import { readFileSync } from 'node:fs'
import { strToU8, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { getAnimationType } from './vomo_animation_type_detector'

const asset = (name: string) => new Blob([readFileSync(`public/assets/animations/${name}`)])
const lottie = readFileSync('public/assets/animations/lottie_mic_wave.json')

test.each([
  ['svga', asset('pk_win.svga')],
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
  ['svg+xml', new Blob(['<svg/>'], { type: 'image/svg+xml; charset=utf-8' })],
])('%s %#', async (type, file) => {
  expect(await getAnimationType(file)).toBe(type)
})
