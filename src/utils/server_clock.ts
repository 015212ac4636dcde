/** Milliseconds by which the server's clock is ahead of the phone's. */
let ahead = 0

/** Returns the server's time in milliseconds. Compare server times with this: the phone's clock may be wrong. */
export const serverNow = (): number => Date.now() + ahead

/** Adopts the server's time from a response. Pass null if the response has none; then the phone's clock is used. */
export function syncServerClock(time: string | null): void {
  ahead = time === null ? 0 : (Number.parseInt(time) || 0) - Date.now()
}
