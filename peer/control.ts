import { cutLinks, listeners, push, setLinks } from './link'
import { reset, run, shiftClock } from './peer'
import { receivedRequests, script } from './respond'

/**
 * Functions with which tests control the peer: in the same process, or as `POST /control/NAME` with a list of
 * arguments.
 */
export const control = {
  script,
  push,
  listeners,
  cutLinks,
  setLinks,
  shiftClock,
  reset,
  /** Returns the requests since the last reset, oldest first: all of them, or those to one path. */
  requests: (path?: string) => receivedRequests.filter((request) => !path || request.path === path),
  /** Calls an endpoint as any user: `as(1002, 'POST /api/room/mic/up', { roomId: '500', position: 2 })`. */
  as: async <T = unknown>(uid: number, name: string, given: Record<string, unknown> = {}): Promise<T> =>
    JSON.parse(JSON.stringify((await run(name, given, uid)) ?? null)),
}
