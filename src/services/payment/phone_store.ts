import { isNative } from '#/platform/native'

/** What has been paid, and not yet handed over. The store sells the same product again only after that. */
interface OpenPurchase {
  readonly token: string
  /** The order of our server that it belongs to. */
  readonly order: string | null
}

/** Where the user pays with money. The store itself tells our server of each purchase, which books the coins. */
export interface PhoneStore {
  /** Those of the products that can be bought here. */
  availableProducts(products: readonly string[]): Promise<readonly string[]>
  /** Has the user pay for an order. A pending payment may be made later, in a shop for instance. */
  buy(product: string, order: string): Promise<'purchased' | 'pending' | 'canceled'>
  openPurchases(): Promise<readonly OpenPurchase[]>
  finish(purchase: OpenPurchase): Promise<void>
}

export const phoneStore = async (): Promise<PhoneStore> =>
  isNative ? (await import('./google_store')).googleStore : (await import('./peer_store')).peerStore
