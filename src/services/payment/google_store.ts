import { NativePurchases, PURCHASE_TYPE } from '@capgo/native-purchases'
import { makeTaskQueue } from '#/utils/async_tasks'
import type { PhoneStore } from './phone_store'

const productType = PURCHASE_TYPE.INAPP
const PURCHASED = '1'

/**
 * Returns what an error of the plug-in means: the payment is pending, or the user has cancelled it. Returns undefined
 * for any other error: the user may have paid.
 */
function outcomeOf({ message, code }: Error & { code?: string }): 'pending' | 'canceled' | undefined {
  if (message === 'Purchase is pending') return 'pending'
  return code === 'USER_CANCELED' ? 'canceled' : undefined
}

/** Runs calls of the plug-in one by one: they share a connection to the store, which each call closes. */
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
        // Without the automatic acknowledgement, `finish` consumes the purchase, and can be retried.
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
