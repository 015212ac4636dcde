import { isNative } from './native'

interface Network {
  /**
   * Like the global `fetch`. On a phone, native code sends the request, so it also works if the server doesn't allow it
   * by CORS.
   */
  fetch(address: string | URL, init?: RequestInit): Promise<Response>
}

const fetchByPhone: Network['fetch'] = async (...request) => (await import('./phone_network')).fetchByPhone(...request)

export const network: Network = { fetch: isNative ? fetchByPhone : (address, init) => fetch(address, init) }
