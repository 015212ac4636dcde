import { isNative } from './native'

interface Network {
  /** Like the global `fetch`, but on phones servers needn't allow the request by CORS. */
  fetch(address: string | URL, init?: RequestInit): Promise<Response>
}

const fetchByPhone: Network['fetch'] = async (...request) => (await import('./phone_network')).fetchByPhone(...request)

export const network: Network = { fetch: isNative ? fetchByPhone : (address, init) => fetch(address, init) }
