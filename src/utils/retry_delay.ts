const first = [2, 4, 8, 16, 32]
const later = [3, 5, 10, 30, 45, 60, 90, 120]

/** Milliseconds to wait before an attempt, counted from 1. The later ones are drawn, so that not all clients come back at once. */
export function retryDelayFor(attempt: number): number {
  const drawn = later[Math.floor(Math.random() * (later.length + 1))]
  return 1000 * (first[attempt - 1] ?? drawn ?? 120 + Math.floor(Math.random() * 61))
}
