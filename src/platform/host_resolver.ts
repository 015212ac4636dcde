import { isNative } from './native'

/** Looks up hosts if the phone's own name service fails. */
export interface HostResolver {
  /** Returns the address of a host, and uses it for further requests. Returns an empty text in browsers. */
  getIp(host: string): Promise<string>
}

const phoneResolver: HostResolver = { getIp: async (host) => (await import('./phone_network')).findHost(host) }
/** A web page can't choose the address of a host. */
const browserResolver: HostResolver = { getIp: async () => '' }

export const hostResolver = isNative ? phoneResolver : browserResolver
