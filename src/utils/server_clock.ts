/** How far the server's clock is ahead of the phone's. */
let ahead = 0

/** The server's clock, in milliseconds. What comes from the server is compared with it. */
export const serverNow = (): number => Date.now() + ahead

/** Follows the clock that a reply carries, if it does. */
export function followServer(time: string | null): void {
  ahead = time === null ? 0 : (Number.parseInt(time) || 0) - Date.now()
}
