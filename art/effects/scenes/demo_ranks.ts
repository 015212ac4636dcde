/**
 * Crests for the noble titles and VIP levels of the local test servers. Each has a picture, a looping animation for its
 * page, and an animation that is shown when a user has bought it.
 */
import sharp from 'sharp'
import { crest, crown, giltDeep, laurel, linear, rect, wings } from '../../pictures/kit'
import { during, mix, overshoot, slowDown, span, sway } from '../motion'
import { burst, confetti, glow, rays, ripple, twinkle } from '../props'
import { pixels, sprite, type Scene, type Sprite } from '../stage'

interface Rank {
  light: string
  dark: string
  /** 0 is the lowest rank. */
  rank: number
}

/** The crest of a rank. Higher ranks have more decoration. */
const badge = ({ light, dark, rank }: Rank) => sprite(190, 190,
  (rank > 4 ? wings(0, 14, 178, linear(20, '#FFF3D0', dark), 6) : '') +
  (rank % 2 || rank > 3 ? laurel(0, 8, rank > 3 ? 72 : 65, rank > 3 ? giltDeep : linear(60, light, dark)) : '') +
  crest(0, 10, 140, light, dark, rank > 1) +
  (rank > 2 ? crown(0, -36, 34 + 5 * rank, linear(60, '#FFF7D6', '#F6C453 55%', '#C9832C'), rank > 4 ? '#3F97F5' : '#E2513A') : ''), { density: 2 })

/** The crest in front of a light, as an endless loop. */
const emblem = (rank: Rank): Scene => {
  const picture = badge(rank), { light, dark } = rank
  return {
    width: 200, height: 200, seconds: 4, rate: 20,
    draw(put, time) {
      put(glow(dark, 0.9), { x: 100, y: 102, scale: 2 })
      put(rays(light, 12, 0.7), { x: 100, y: 100, scale: 0.5, turn: 7.5 * time })
      put(picture, { x: 100, y: 100 + 3 * sway(time, 4), scale: 0.92 + 0.012 * sway(time, 2) })
      twinkle(put, time, { x: 100, y: 96, width: 160, height: 150, count: 7, color: '#FFFFFF', period: 2, scale: 0.7, seed: 3 + rank.rank })
    },
  }
}

const night = sprite(375, 812, rect(-187.5, -406, 375, 812, 0, '#000000'), { density: 0.1 })

/** The animation for a user who has just bought the rank. The picture "img" is a placeholder for the welcome text. */
const welcome = (rank: Rank, words?: Sprite): Scene => {
  const picture = badge(rank), { light, dark } = rank, [x, y, seconds] = [187.5, 330, 3.2]
  return {
    width: 375, height: 812, seconds, rate: 24,
    draw(put, time) {
      const seen = during(time, 0.1, seconds, 0.3, 0.4), hit = span(time, 0.45, 1.1)
      if (words) put(night, { x: 187.5, y: 406, scale: 1.6, opacity: 0.7 * seen })
      put(glow(dark, 1), { x, y, scale: 5, opacity: seen })
      put(rays(light, 14, 0.8), { x, y, scale: 0.95 * slowDown(span(time, 0.2, 1)), turn: 14 * time, opacity: seen })
      put(ripple(light, 5), { x, y, scale: 0.4 + 1.6 * slowDown(hit), opacity: hit > 0 ? (1 - hit) ** 1.5 : 0 })
      burst(put, time, { x, y, from: 0.45, over: 0.4, life: 2.2, count: 40, speed: 620, gravity: 280, pictures: confetti([light, '#FFD45E', '#FFFFFF']), seed: 5 })
      put(picture, { x, y: y + 5 * sway(time, 1.6), scale: 1.35 * overshoot(span(time, 0.05, 0.6)), opacity: seen })
      if (words) put(words, { x, y: mix(y + 190, y + 165, slowDown(span(time, 0.6, 1))), scale: overshoot(span(time, 0.6, 1)), opacity: during(time, 0.6, seconds, 0.2, 0.4) })
      twinkle(put, time, { x, y, width: 300, height: 280, count: 9, color: '#FFFFFF', period: 1.1, opacity: seen })
    },
  }
}

const nobles = {
  baron: ['#D3D3E5', '#657299'], viscount: ['#B8FFDB', '#2F8A63'], marquis: ['#B8CAFF', '#3F5CC0'],
  duke: ['#D0B8FF', '#7040C0'], king: ['#FFB8B8', '#C03A3A'], emperor: ['#FFDEB8', '#C07A20'],
}
const members = {
  vip1: ['#8FE3B8', '#1F7A58'], vip2: ['#8CC9FF', '#2459B8'], vip3: ['#C3A6FF', '#5E33BF'],
  vip4: ['#FFA6C9', '#B42E6E'], vip5: ['#FFB07A', '#B5401F'], vip6: ['#FFE29A', '#A86A1E'],
}
const still = (rank: Rank) => () => sharp(pixels(badge(rank)).toBuffer('image/png')).resize(285).webp({ quality: 88, effort: 6 }).toBuffer()
const words = sprite(300, 70, '', { key: 'img' })

const all = (ranks: Record<string, string[]>, ending: string, words?: Sprite) =>
  Object.entries(ranks).flatMap(([name, [light, dark]], i) => {
    const rank = { light: light!, dark: dark!, rank: i }
    return [[`demo/ranks/${name}.webp`, still(rank)], [`demo/ranks/${name}.${ending}`, emblem(rank)], [`demo/ranks/${name}_welcome.svga`, welcome(rank, words)]]
  })

export default Object.fromEntries([...all(nobles, 'svga', words), ...all(members, 'mp4')])
