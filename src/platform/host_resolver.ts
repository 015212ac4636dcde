/** Finds the address of a host past the phone's own name service. */
export interface HostResolver {
  /** Empty for none. */
  getIp(host: string): Promise<string>
}

/** A web view checks certificates against the address it opens, so it is of no use there. */
export const hostResolver: HostResolver = { getIp: async () => '' }
