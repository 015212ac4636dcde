/**
 * The small games among the stickers of the local test servers. Each is a ZIP archive with an animation, and a picture
 * for every possible result.
 */
import { zipSync } from 'fflate'
import sharp from 'sharp'
import { encode, keys, type Composition, type Layer } from '../../pag/pag'
import { across, down, emoji, rect, text } from '../../pictures/kit'
import type { Effects } from '../build'
import { mix, overshoot, sway, span } from '../motion'
import { glint } from '../props'
import { pixels, sprite, type Put, type Sprite } from '../stage'
import { encodeMovie } from '../svga'

const density = 2
const image = (picture: Sprite) => sharp(pixels(picture).toBuffer('image/png'))
const webp = (picture: Sprite) => image(picture).webp({ quality: 86, alphaQuality: 90 }).toBuffer()
const thing = (name: string) => sprite(60, 60, emoji(name, 0, 0, 52), { density })
/**
 * The files are made at the same time, but Promise.all returns the results in the order of the
 * names. The hands and the reels rely on that order when they turn the files into a list of
 * pictures. If one file fails, the whole call fails.
 */
const named = async <T>(names: Record<string, T>, make: (from: T) => Promise<Uint8Array>) =>
  Object.fromEntries(await Promise.all(Object.entries(names).map(async ([name, from]) => [name, await make(from)] as const)))

// ---------------------------------------------------------------- rock, paper, scissors

const hands = { 'rock.webp': thing('raised-fist'), 'paper.webp': thing('raised-hand'), 'scissors.webp': thing('victory-hand') }

async function hand(): Promise<Uint8Array> {
  const files = await named(hands, webp), pictures = Object.values(files)
  // 48 frames with 4 for a hand make 12 layers. That is a multiple of the 3 pictures and of the 2
  // tilts, so the loop ends with the scissors turned by 12 and starts again with the rock turned
  // by -12.
  const step = 4, frames = 48
  /** The three hands, one after another, each for 4 frames. */
  const layers = Array.from({ length: frames / step }, (_, i): Layer => ({
    picture: pictures[i % 3]!, from: i * step, frames: step, anchor: [60, 60], position: [60, 60],
    rotation: i % 2 ? 12 : -12, scale: [0.92, 0.92],
  }))
  return zipSync({ 'animation.pag': encode({ width: 120, height: 120, frames, layers }), ...files })
}

// ---------------------------------------------------------------- a random sticker out of a gift box

const stickers = { 'sticker_1.png': 'unicorn', 'sticker_2.png': 'crown', 'sticker_3.png': 'pile-of-poo', 'sticker_4.png': 'trophy' }
const present = thing('wrapped-gift'), light = glint('#FFF3C4')

const draw = (put: Put, time: number) => {
  const open = span(time, 1, 1.4)
  // While `open` goes from 0 to 1, the gift grows and fades: at 0.5 its scale is 1.29 and its
  // opacity 0.5. The wobble is multiplied by a span, so that it builds up instead of starting at
  // full strength.
  put(present, { x: 30, y: 30, turn: 10 * sway(time, 0.25) * span(time, 0.1, 0.9), scale: mix(1.08, 1.5, open), opacity: 1 - open })
  if (open > 0 && open < 1) put(light, { x: 30, y: 30, scale: 2 * overshoot(open), opacity: 1 - open })
}
async function sticker(): Promise<Uint8Array> {
  const files = await named(stickers, (name) => image(thing(name)).png({ palette: true }).toBuffer())
  return zipSync({ 'sticker_animation.svga': await encodeMovie({ width: 60, height: 60, seconds: 1.5, rate: 20, draw }), ...files })
}

// ---------------------------------------------------------------- a random number on a slot machine with three reels

const [left, top, width, height, gap] = [28.5, 37, 53, 56, 56.5]
const digits = Object.fromEntries(Array.from({ length: 10 }, (_, digit) =>
  [`${digit}.webp`, sprite(26.5, 28.25, text(`${digit}`, 0, 0, 24, '#8E2C17', { weight: 800 }), { density })]))
/**
 * The origin is in the centre and the units are half of those of the 240 x 120 animation, so the
 * window positions are halved and then moved by 60 and 30. The first window starts at 28.5 / 2 -
 * 60 = -45.75 and is 56 / 2 - 3 = 25 high, which matches the height of 50 of a reel.
 */
const housing = sprite(120, 60,
  rect(-58, -28, 116, 56, 12, across('#C77A1D', '#FFE79B 22%', '#FFC84F 70%', '#B5651A')) + rect(-53, -23, 106, 46, 8, down('#F0683A', '#8E2C17')) +
  text('LUCKY', 0, -17, 7, '#FFF3C4', { weight: 800 }) +
  [0, 1, 2].map((i) => rect((left + i * gap) / 2 - 60, top / 2 - 30, width / 2, height / 2 - 3, 4, down('#E9D5B5', '#FFFFFF 30%', '#FFFFFF 70%', '#E9D5B5'))).join(''), { density })

async function luckyNumber(): Promise<Uint8Array> {
  const files = await named(digits, webp), pictures = Object.values(files), frames = 60, turn = 3
  /** A reel: digits move down behind its window until the reel stops. */
  const reel = (index: number): Layer => {
    // A digit moves from -56 to 56 in 6 frames, and the next one starts 3 frames later, when the
    // first is at 0, so they stay one height apart. The last of the 19 layers runs from frame 54
    // to 60. Steps of 7 give 0, 7, 4, 1 and so on, without a repeat among ten digits.
    const part: Composition = {
      width, height: height - 6, frames,
      layers: Array.from({ length: frames / turn - 1 }, (_, i): Layer => ({
        picture: pictures[(i * 7 + index * 3) % 10]!, from: i * turn, frames: 2 * turn,
        position: keys([i * turn, [0, -height]], [(i + 2) * turn, [0, height]]),
      })),
    }
    // The reels stop from left to right, at frames 39, 49 and 59. From then on the blank window of
    // the housing is seen in their place.
    return { composition: part, position: [left + index * gap, top], frames: 39 + 10 * index }
  }
  const machine: Composition = { width: 240, height: 120, frames, layers: [{ picture: await webp(housing) }, reel(0), reel(1), reel(2)] }
  return zipSync({ 'animation.pag': encode(machine), ...files })
}

const games: Effects = { 'demo/games/hand.zip': hand, 'demo/games/sticker.zip': sticker, 'demo/games/lucky_number.zip': luckyNumber }
export default games
