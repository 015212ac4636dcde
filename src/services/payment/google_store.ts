import { NativePurchases, PURCHASE_TYPE } from '@capgo/native-purchases'
import { makeTaskQueue } from '#/utils/async_tasks'
import type { PhoneStore } from './phone_store'

const productType = PURCHASE_TYPE.INAPP
const PURCHASED = '1'

/** What the plug-in tells of a purchase that wasn't made. After any other failure the user may have paid all the same. */
function outcomeOf({ message, code }: Error & { code?: string }): 'pending' | 'canceled' | undefined {
  if (message === 'Purchase is pending') return 'pending'
  return code === 'USER_CANCELED' ? 'canceled' : undefined
}

/** The plug-in has one connection to the store, which each call closes. */
const ask = makeTaskQueue()

export const googleStore: PhoneStore = {
  availableProducts: (products) =>
    ask(async () => {
      if (!products.length || !(await NativePurchases.isBillingSupported()).isBillingSupported) return []
      const known = await NativePurchases.getProducts({ productIdentifiers: [...products], productType })
      return known.products.map(({ identifier }) => identifier)
    }),
  buy: (productIdentifier, appAccountToken) =>
    ask(async () => {
      try {
        // It is consumed by `finish`, which can be repeated.
        const options = { productIdentifier, productType, appAccountToken, autoAcknowledgePurchases: false }
        await NativePurchases.purchaseProduct(options)
        return 'purchased'
      } catch (error) {
        const outcome = outcomeOf(error as Error)
        if (!outcome) throw error
        return outcome
      }
    }),
  openPurchases: () =>
    ask(async () => {
      const { purchases } = await NativePurchases.getPurchases({ productType })
      return purchases
        .filter(({ purchaseState }) => purchaseState === PURCHASED)
        .map(({ transactionId, appAccountToken }) => ({ token: transactionId, order: appAccountToken ?? null }))
    }),
  finish: ({ token }) => ask(() => NativePurchases.consumePurchase({ purchaseToken: token })),
}
