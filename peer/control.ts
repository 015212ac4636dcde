import { cutLinks, listeners, push, setLinks } from './link'
import { reset, run, shiftClock } from './peer'
import { asked, script } from './respond'

/** What tests do to the peer: in its own process, or as `POST /control/NAME` with a list of arguments. */
export const control = {
  script,
  push,
  listeners,
  cutLinks,
  setLinks,
  shiftClock,
  reset,
  /** What was asked so far, in order, of all paths or of one. */
  requests: (path?: string) => asked.filter((request) => !path || request.path === path),
  /** Any user does what the application could do: `as(1002, 'POST /api/room/mic/up', { roomId: '500', position: 2 })`. */
  as: async <T = unknown>(uid: number, name: string, given: Record<string, unknown> = {}): Promise<T> =>
    JSON.parse(JSON.stringify((await run(name, given, uid)) ?? null)),
}
