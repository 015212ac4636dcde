import { isNative } from './native'

/** Finds hosts past the phone's own name service. */
export interface HostResolver {
  /** The address of a host, at which requests find it from then on; empty where there is no way to reach it so. */
  getIp(host: string): Promise<string>
}

const phoneResolver: HostResolver = { getIp: async (host) => (await import('./phone_network')).findHost(host) }
/** A web page can't choose where its requests go. */
const browserResolver: HostResolver = { getIp: async () => '' }

export const hostResolver = isNative ? phoneResolver : browserResolver
