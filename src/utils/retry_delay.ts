const first = [2, 4, 8, 16, 32]
const later = [3, 5, 10, 30, 45, 60, 90, 120]

/**
 * Returns the delay before a retry, in milliseconds. `attempt` begins at 1. The delay doubles from 2 to 32 seconds.
 * From the sixth attempt on, it is random, between 3 seconds and 3 minutes. Each delay is multiplied by a random factor
 * from 0.5 to 1.5: after a restart of the servers, all clients would otherwise return at the same moment.
 */
export function retryDelayFor(attempt: number): number {
  const drawn = later[Math.floor(Math.random() * (later.length + 1))]
  const seconds = first[attempt - 1] ?? drawn ?? 120 + Math.floor(Math.random() * 61)
  return 1000 * seconds * (0.5 + Math.random())
}
