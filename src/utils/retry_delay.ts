const first = [2, 4, 8, 16, 32]
const later = [3, 5, 10, 30, 45, 60, 90, 120]

/**
 * Returns the delay before a retry, in milliseconds. `attempt` begins at 1. The delay doubles from 2 to 32 seconds, and
 * is then random (3 seconds to 3 minutes), so that not all clients reconnect at the same time.
 */
export function retryDelayFor(attempt: number): number {
  const drawn = later[Math.floor(Math.random() * (later.length + 1))]
  return 1000 * (first[attempt - 1] ?? drawn ?? 120 + Math.floor(Math.random() * 61))
}
