import type { Unsubscribe } from '#/state/notifier'
import { isNative } from './native'

export type ConnectionKind = 'wifi' | 'cellular' | 'none' | 'unknown'

export interface Connectivity {
  /**
   * Returns whether the web view has a network. Only for the start: `listen` reports the phone's connection a moment
   * later.
   */
  isOnline(): boolean
  /** Reports the current connection, then each change. */
  listen(listener: (kind: ConnectionKind) => void): Unsubscribe
}

/**
 * Returns whether the server that delivered this page can be reached. It may run on the same machine, which works
 * without a network.
 */
const isReached = () => fetch('/', { method: 'HEAD', cache: 'no-store' }).then(Boolean, () => navigator.onLine)

function listenInBrowser(listener: (kind: ConnectionKind) => void): Unsubscribe {
  const report = async () => listener(navigator.onLine || (await isReached()) ? 'unknown' : 'none')
  const end = new AbortController()
  addEventListener('online', report, end)
  addEventListener('offline', report, end)
  queueMicrotask(report)
  return () => end.abort()
}

function listenOnPhone(listener: (kind: ConnectionKind) => void): Unsubscribe {
  const handle = import('@capacitor/network').then(async ({ Network }) => {
    const handle = await Network.addListener('networkStatusChange', (status) => listener(status.connectionType))
    listener((await Network.getStatus()).connectionType)
    return handle
  })
  return () => void handle.then(({ remove }) => remove())
}

export const connectivity: Connectivity = {
  isOnline: () => navigator.onLine,
  listen: isNative ? listenOnPhone : listenInBrowser,
}
