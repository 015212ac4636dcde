import type { End } from '#/state/notifier'
import { isNative } from './native'

export type ConnectionKind = 'wifi' | 'cellular' | 'none' | 'unknown'

export interface Connectivity {
  /** What the web view knows at once, before the phone tells. */
  isOnline(): boolean
  /** Tells the connection now and after each change. */
  listen(hear: (kind: ConnectionKind) => void): End
}

/** Without any network, a browser calls itself offline, but still reaches a server on its own machine. */
const isReached = () => fetch('/', { method: 'HEAD', cache: 'no-store' }).then(Boolean, () => navigator.onLine)

function listenInBrowser(hear: (kind: ConnectionKind) => void): End {
  const tell = async () => hear(navigator.onLine || (await isReached()) ? 'unknown' : 'none')
  const end = new AbortController()
  addEventListener('online', tell, end)
  addEventListener('offline', tell, end)
  queueMicrotask(tell)
  return () => end.abort()
}

function listenOnPhone(hear: (kind: ConnectionKind) => void): End {
  const handle = import('@capacitor/network').then(async ({ Network }) => {
    const handle = await Network.addListener('networkStatusChange', (status) => hear(status.connectionType))
    hear((await Network.getStatus()).connectionType)
    return handle
  })
  return () => void handle.then(({ remove }) => remove())
}

export const connectivity: Connectivity = {
  isOnline: () => navigator.onLine,
  listen: isNative ? listenOnPhone : listenInBrowser,
}
