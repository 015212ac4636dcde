import { hasNetworkProvider } from '../state_manager/has_network'

/** For what is tried again and again: a request without a network would tell the user so, each time. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
