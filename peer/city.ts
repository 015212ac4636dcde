/** Zoom level of a street map. All lengths in this file are pixels at this level. The city is invented and endless. */
const STREETS = 16
const BLOCK = 64
/** Each kind of road is this many times further apart than the next smaller kind. */
const STEP = 4

interface Point {
  x: number
  y: number
}

const districts =
  'Amberfield,Lantern Hill,Rosegate,Old Harbour,Palm Court,Silverwood,Moonbridge,Saffron Bay,Cedar Row,Nightingale'.split(
    ',',
  )
const streets = 'Jasmine Street,Violet Lane,Harbour Road,Orchard Way,Star Avenue,Mill Street,Cinnamon Alley'.split(',')

/** Returns a pseudo-random number from 0 to 1: always the same for the same cell and `salt`. */
function chance(x: number, y: number, salt = 0): number {
  const mixed = Math.sin(x * 127.1 + y * 311.7 + salt * 74.7) * 43758.5453
  return mixed - Math.floor(mixed)
}
const pick = (names: readonly string[], x: number, y: number) => names[Math.floor(chance(x, y, 3) * names.length)]!

const bends = [900, 4100, 17_000, 71_000, 290_000, 1_200_000]
const bend = (along: number, phase: number) =>
  bends.reduce((sum, length, i) => sum + length * 0.06 * Math.sin(along / length + phase + i), 0)
/**
 * Returns the place on the map for a point of the plan. The plan is a grid of squares; on the map, its streets bend.
 */
const grown = ({ x, y }: Point): Point => ({ x: x + bend(y, 0), y: y + bend(x, 2) })
function planned(spot: Point): Point {
  let found = spot
  for (let i = 0; i < 12; i++) found = { x: spot.x - bend(found.y, 0), y: spot.y - bend(found.x, 2) }
  return found
}

const SIZE = 256
/** Returns one tile of the map as an SVG. */
export function drawTile(zoom: number, column: number, row: number): string {
  const scale = 2 ** (zoom - STREETS)
  const corner = { x: (column * SIZE) / scale, y: (row * SIZE) / scale }
  const corners = [0, 0.5, 1].flatMap((x) =>
    [0, 0.5, 1].map((y) => planned({ x: corner.x + (x * SIZE) / scale, y: corner.y + (y * SIZE) / scale })),
  )
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)]
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]

  const on = (point: Point) => {
    const { x, y } = grown(point)
    return `${((x - corner.x) * scale).toFixed(1)} ${((y - corner.y) * scale).toFixed(1)}`
  }
  /** Returns the numbers of the grid lines between two coordinates, with a margin. Line `i` lies at `i * distance`. */
  const between = (from: number, to: number, distance: number) => {
    const first = Math.floor(from / distance) - 1
    return Array.from({ length: Math.ceil(to / distance) + 2 - first }, (_, i) => first + i)
  }
  const PARTS = 6
  const across = (y: number) =>
    `M${Array.from({ length: PARTS + 3 }, (_, i) => on({ x: left + ((i - 1) / PARTS) * (right - left), y })).join('L')}`
  const down = (x: number) =>
    `M${Array.from({ length: PARTS + 3 }, (_, i) => on({ x, y: top + ((i - 1) / PARTS) * (bottom - top) })).join('L')}`
  const line = (path: string, colour: string, width: number) =>
    `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width.toFixed(1)}"/>`

  let finest = BLOCK
  while (finest * scale < 44) finest *= STEP
  const cell = (x: number, y: number) =>
    `M${[0, 1, 2, 3].map((i) => on({ x: (x + (i % 3 ? 1 : 0)) * finest, y: (y + (i > 1 ? 1 : 0)) * finest })).join('L')}Z`
  const cells = between(left, right, finest).flatMap((x) => between(top, bottom, finest).map((y) => ({ x, y })))
  const filled = (from: number, to: number) =>
    cells
      .filter(({ x, y }) => chance(x, y) >= from && chance(x, y) < to)
      .map(({ x, y }) => cell(x, y))
      .join('')

  /** Paths of the small lanes that divide the blocks. Parks and some blocks have none. */
  const lanes = cells.flatMap(({ x, y }) =>
    [0, 1].flatMap((way) => {
      const part = 0.3 + 0.4 * chance(x, y, 5 + way)
      if (chance(x, y) < 0.45 === chance(x, y) > 0.35 || chance(x, y, 7 + way) < 0.3) return []
      const ends = [0, 1].map((end) => (way ? { x: x + part, y: y + end } : { x: x + end, y: y + part }))
      return `M${ends.map((end) => on({ x: end.x * finest, y: end.y * finest })).join('L')}`
    }),
  )
  const roads = (distance: number, colour: string, width: number) =>
    line(
      [
        ...between(top, bottom, distance).map((i) => across(i * distance)),
        ...between(left, right, distance).map((i) => down(i * distance)),
      ].join(''),
      colour,
      width,
    )
  const wide = finest * STEP
  const rivers = [wide * STEP, wide * STEP * STEP]
    .map((distance) =>
      line(
        between(top, bottom, distance)
          .map((i) => across((i + 0.37) * distance))
          .join(''),
        '#12212f',
        Math.max(3, Math.min(distance * 0.03, 110) * scale),
      ),
    )
    .join('')
  const label = (text: string, at: Point, look: string) => {
    const [x, y] = on(at).split(' ').map(Number) as [number, number]
    const isNear = Math.abs(x - SIZE / 2) < SIZE && Math.abs(y - SIZE / 2) < 0.6 * SIZE
    return isNear ? `<text x="${x}" y="${y}" ${look}>${text}</text>` : ''
  }
  const names = between(left, right, wide)
    .flatMap((x) => between(top, bottom, wide).map((y) => ({ x, y })))
    .map(({ x, y }) => {
      const centre = { x: (x + 0.5) * wide, y: (y + 0.56) * wide }
      const street = { x: (x + 0.5) * wide, y: y * wide }
      return (
        label(pick(districts, x, y), centre, 'font-size="12" fill="#b39a6d" letter-spacing="1"') +
        label(pick(streets, x, y), street, 'font-size="9" fill="#d8c08c" dy="3"')
      )
    })
    .join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}"><rect width="256" height="256" fill="#21180f"/>
<path d="${filled(0, 0.35)}" fill="#281d13"/><path d="${filled(0.35, 0.45)}" fill="#1d2a1a"/>
${line(lanes.join(''), '#32261a', 1.5)}${roads(finest, '#443322', 3)}${rivers}${roads(wide, '#5c4327', 5)}${roads(wide * STEP, '#94692f', 6)}
<g font-family="sans-serif" text-anchor="middle" paint-order="stroke" stroke="#21180f" stroke-width="3">${names}</g></svg>`
}

const radians = Math.PI / 180
/** Returns the name of the district at these coordinates. */
export function districtAt(latitude: number, longitude: number): string {
  const world = SIZE * 2 ** STREETS
  const { x, y } = planned({
    x: ((longitude + 180) / 360) * world,
    y: ((1 - Math.asinh(Math.tan(latitude * radians)) / Math.PI) / 2) * world,
  })
  const wide = BLOCK * STEP
  return pick(districts, Math.floor(x / wide), Math.floor(y / wide))
}
