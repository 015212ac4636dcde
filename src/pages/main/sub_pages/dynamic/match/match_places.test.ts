/*
 * Checks how avatars are placed and how they are split into groups. Both functions draw random
 * numbers, so the tests check distances, ranges and sizes instead of exact results.
 */
import { expect, test } from 'vitest'
import { AVATAR_SIZE, generateRandomPosition, OWN_TOP, OWN_WIDTH, type Spot, splitIntoGroups } from './match_places'

const areApart = (a: Spot, b: Spot) => Math.abs(a.x - b.x) >= AVATAR_SIZE || Math.abs(a.y - b.y) >= AVATAR_SIZE

test("avatars overlap neither each other nor the user's own avatar", () => {
  const own = { x: (375 - OWN_WIDTH) / 2, y: OWN_TOP }
  const taken: Spot[] = [own]
  for (let i = 0; i < 5; i++) {
    const spot = generateRandomPosition(375, 812, taken)
    expect(taken.every((other) => areApart(spot, other))).toBe(true)
    expect([spot.x >= 0, spot.x <= 375 - AVATAR_SIZE, spot.y >= 44, spot.y <= 812 - AVATAR_SIZE]).not.toContain(false)
    taken.push(spot)
  }
})

test('if no free position is left, an avatar gets a random one', () => {
  // The spots cover 0 to 360 in both directions in steps of 40. An avatar is 68 wide, so it
  // overlaps one of them wherever it lands, and all attempts fail.
  const everywhere = Array.from({ length: 100 }, (_, i) => ({ x: (i % 10) * 40, y: Math.floor(i / 10) * 40 }))
  expect(generateRandomPosition(375, 400, everywhere)).toEqual({ x: expect.any(Number), y: expect.any(Number) })
})

test.each([
  [0, [0, 0, 0, 0, 0]],
  [3, [1, 1, 1, 0, 0]],
  [12, [3, 3, 2, 2, 2]],
])('%i avatars are split evenly into five groups', (count, sizes) => {
  const faces = Array.from({ length: count }, (_, i) => i)
  const groups = splitIntoGroups(faces)
  expect(groups.map(({ length }) => length)).toEqual(sizes)
  // Sorting undoes the shuffle, so this fails if a face is lost or appears twice.
  expect(groups.flat().sort((a, b) => a - b)).toEqual(faces)
})
