export interface Spot {
  readonly x: number
  readonly y: number
}

/** In units, like all lengths here. */
export const FACE = 68
const BAR = 44
/** Where the user's own face stands, under this much of the page. */
export const OWN_TOP = 291
export const OWN_WIDTH = 106
/** On a low screen there may be no free place left. */
const TRIES = 60

const clash = (a: Spot, b: Spot) => Math.abs(a.x - b.x) < FACE && Math.abs(a.y - b.y) < FACE

/** A place for a face that covers neither the user's own nor the others. */
export function generateRandomPosition(width: number, height: number, taken: readonly Spot[]): Spot {
  const own = { x: (width - OWN_WIDTH) / 2, y: OWN_TOP }
  let spot = { x: 0, y: 0 }
  for (let i = 0; i < TRIES; i++) {
    spot = { x: Math.random() * (width - FACE), y: BAR + Math.random() * (height - FACE - BAR) }
    if (![own, ...taken].some((other) => clash(spot, other))) break
  }
  return spot
}

/** Deals faces to five places, as evenly as they go. */
export function deal<T>(faces: readonly T[]): readonly (readonly T[])[] {
  const groups: T[][] = [[], [], [], [], []]
  const shuffled = faces.map((face) => [Math.random(), face] as const).sort(([a], [b]) => a - b)
  shuffled.forEach(([, face], i) => groups[i % groups.length]!.push(face))
  return groups
}
