import { isNative } from './native'

/** Finds the IP addresses of hosts by public DNS servers, in case the phone's own DNS fails. */
export interface HostResolver {
  /**
   * Returns the IP address of a host, and sends further requests for the host to it. Rejects if no DNS server responds.
   * Returns an empty text in browsers.
   */
  getIp(host: string): Promise<string>
}

const phoneResolver: HostResolver = { getIp: async (host) => (await import('./phone_network')).findHost(host) }
/** Does nothing: a web page can't choose the IP address for a host. */
const browserResolver: HostResolver = { getIp: async () => '' }

export const hostResolver = isNative ? phoneResolver : browserResolver
