import { enumOf, list, opt, record, text } from '#/model/record'
import { endpointGroup, get, listOf, noParameters, noResult, post, required } from '#/services/api/endpoint'
import type { PhoneStore } from './phone_store'

class Purchase extends record('Purchase', { token: text, order: opt(text) }) {}
const Outcome = enumOf('Outcome', { purchased: 'purchased', pending: 'pending', canceled: 'canceled' })

/** The store in browsers. The local test server simulates it, so no real money is paid. */
export const peerStore: PhoneStore = endpointGroup('peerStore', {
  availableProducts: post(
    '/store/products',
    (products: readonly string[]) => ({ products }),
    required(list(text)),
    'repeatable',
  ),
  buy: post('/store/buy', (product: string, order: string) => ({ product, order }), required(Outcome)),
  openPurchases: get('/store/purchases', noParameters, listOf(Purchase)),
  finish: post('/store/finish', ({ token }: { token: string }) => ({ token }), noResult, 'repeatable'),
})
