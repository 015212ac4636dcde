export interface Spot {
  readonly x: number
  readonly y: number
}

/** Width and height of an avatar. All lengths in this file are in units (1/375 of the page width). */
export const AVATAR_SIZE = 68
const TOOLBAR_HEIGHT = 44
/** Distance from the top of the page to the signed-in user's own avatar, which never moves. */
export const OWN_TOP = 291
export const OWN_WIDTH = 106
/** Number of random positions to try for an avatar. On a small screen there may be no free one. */
const TRIES = 60

const overlap = (a: Spot, b: Spot) => Math.abs(a.x - b.x) < AVATAR_SIZE && Math.abs(a.y - b.y) < AVATAR_SIZE

/**
 * Returns a random position where an avatar overlaps no other one. If 60 attempts find none, it returns the last
 * attempt.
 */
export function generateRandomPosition(width: number, height: number, taken: readonly Spot[]): Spot {
  const own = { x: (width - OWN_WIDTH) / 2, y: OWN_TOP }
  let spot = { x: 0, y: 0 }
  for (let i = 0; i < TRIES; i++) {
    spot = {
      x: Math.random() * (width - AVATAR_SIZE),
      y: TOOLBAR_HEIGHT + Math.random() * (height - AVATAR_SIZE - TOOLBAR_HEIGHT),
    }
    if (![own, ...taken].some((other) => overlap(spot, other))) break
  }
  return spot
}

/** Splits the items at random into five groups of about the same size. */
export function splitIntoGroups<T>(faces: readonly T[]): readonly (readonly T[])[] {
  const groups: T[][] = [[], [], [], [], []]
  const shuffled = faces.map((face) => [Math.random(), face] as const).sort(([a], [b]) => a - b)
  shuffled.forEach(([, face], i) => groups[i % groups.length]!.push(face))
  return groups
}
