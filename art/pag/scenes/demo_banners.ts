/** Banners of the local test servers for gifts and wins: three backgrounds, and `front` for in front of the text. */
import { type Composition, keys, type Layer, type Point, type Stop } from '../pag'
import { banner, gleam, plate } from './banner'
import { beams, cream, glow, gold, repeated, show, spread, sprite, twinkles } from './kit'

const frames = 120

/** Small lights that rise behind the card and appear above its upper edge. */
const sparks = (color: number): Layer[] => {
  const spark = sprite(10, [glow(10, color, 0.9), { outline: { ellipse: [6, 6] }, paint: { color: cream } }])
  return Array.from({ length: 16 }, (_, i) => {
    const x = 50 + 600 * spread(i), offset = Math.round(frames * spread(i, 0.45)), drift = 40 * (spread(i, 0.2) - 0.5)
    return show(spark, {
      position: repeated<Point>(frames, offset, [0, [x, 170]], [frames, [x + drift, 8]]),
      opacity: repeated<number>(frames, offset, [0, 0], [frames * 0.2, 0.9], [frames * 0.75, 0.7], [frames, 0]),
    })
  })
}
const rays = (x: number): Layer => ({ position: [x, 100], rotation: keys([0, 0], [frames, 60]), shapes: [beams(12, 110, gold, 0.5)] })

const ground = (stops: readonly Stop[], light: number): Composition => ({
  ...banner, frames, layers: [rays(70), rays(632), ...sparks(light), plate(stops), gleam(66), gleam(6)],
})

export const gift = ground([[0, 0x4a1d8f], [0.5, 0x8a2f9c], [1, 0xc2417a]], 0xff9ad5)
export const lucky = ground([[0, 0x0b5d4b], [0.5, 0x14896a], [1, 0x3fae5a]], 0xb6ff8a)
export const win = ground([[0, 0x7a1f12], [0.5, 0xb8431d], [1, 0xe08a2a]], 0xffd65a)
export const front: Composition = {
  ...banner, frames,
  layers: twinkles(frames, [[120, 46], [250, 154], [360, 44], [470, 156], [590, 48], [660, 130], [44, 120]], 16, 0xffffff, 2),
}
