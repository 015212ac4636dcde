/** Milliseconds by which the server's clock is ahead of the phone's. */
let ahead = 0

/** Returns the server's time in milliseconds. Compare server times with this: the phone's clock may be wrong. */
export const serverNow = (): number => Date.now() + ahead

/**
 * Adopts the server's time from a response, or the phone's time if it is null. A time that isn't a number counts as 0.
 */
export function syncServerClock(time: string | null): void {
  ahead = time === null ? 0 : (Number.parseInt(time) || 0) - Date.now()
}
