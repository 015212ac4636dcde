import type { End } from '../state/notifier'

export type ConnectionKind = 'wifi' | 'cellular' | 'none' | 'unknown'

export interface Connectivity {
  /** What the web view knows at once, before the phone tells. */
  isOnline(): boolean
  /** Tells the connection now and after each change. */
  listen(hear: (kind: ConnectionKind) => void): End
}

export const connectivity: Connectivity = {
  isOnline: () => navigator.onLine,
  listen(hear) {
    const handle = import('@capacitor/network').then(async ({ Network }) => {
      const handle = await Network.addListener('networkStatusChange', (status) => hear(status.connectionType))
      hear((await Network.getStatus()).connectionType)
      return handle
    })
    return () => void handle.then(({ remove }) => remove())
  },
}
