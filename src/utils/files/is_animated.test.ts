import { expect, test } from 'vitest'
import { isAnimatedImage, isGIF } from './is_animated'

test.each([
  ['GIF87a…', true],
  ['GIF89a…', true],
  ['GIF88a…', false],
  ['GIF89', false],
])('a file that begins with "%s" is a GIF: %s', async (start, expected) => {
  expect(await isGIF(new Blob([start]))).toBe(expected)
})

const chunk = (name: string, length: number) =>
  new Blob([name, new Uint32Array([length]), new Uint8Array(2 * Math.ceil(length / 2))])
const webp = (...frames: string[]) =>
  new Blob([chunk('RIFF', 0), 'WEBP', chunk('VP8X', 10), ...frames.map((name, i) => chunk(name, 5 + i))])

test.each([
  ['a still picture', webp('VP8 '), false],
  ['an animation of one frame', webp('ANIM', 'ANMF'), false],
  ['an animation of two frames', webp('ANIM', 'ANMF', 'ANMF'), true],
  ['another file', new Blob(['RIFF']), false],
])('only several frames make an animated picture: %s', async (_, file, expected) => {
  expect(await isAnimatedImage(file)).toBe(expected)
})
