import { isNative } from '#/platform/native'

/** A purchase that is paid, but not finished. The store sells the same product again only after `finish`. */
interface OpenPurchase {
  readonly token: string
  /** Id of our server's order for this purchase. */
  readonly order: string | null
}

/** The store in which the user pays with money. It informs our server of each purchase, which then adds the coins. */
export interface PhoneStore {
  /** Returns the ids of those products that the store sells. */
  availableProducts(products: readonly string[]): Promise<readonly string[]>
  /** Lets the user pay for an order of our server. "pending": the user will pay later, for example in a shop. */
  buy(product: string, order: string): Promise<'purchased' | 'pending' | 'canceled'>
  openPurchases(): Promise<readonly OpenPurchase[]>
  finish(purchase: OpenPurchase): Promise<void>
}

export const phoneStore = async (): Promise<PhoneStore> =>
  isNative ? (await import('./google_store')).googleStore : (await import('./peer_store')).peerStore
