import { NativePurchases, PURCHASE_TYPE } from '@capgo/native-purchases'
import type { PhoneStore } from './phone_store'

const productType = PURCHASE_TYPE.INAPP
const PURCHASED = '1'

/** All that the plug-in tells of a purchase that wasn't made. */
const outcomes: Readonly<Record<string, 'pending' | 'canceled'>> = {
  'Purchase is pending': 'pending',
  'Purchase is not purchased': 'canceled',
}

let last: Promise<unknown> = Promise.resolve()
/** The plug-in has one connection to the store, which each call closes. */
function inTurn<T>(call: () => Promise<T>): Promise<T> {
  const run = last.then(call)
  last = run.catch(() => {})
  return run
}

export const googleStore: PhoneStore = {
  known: (products) =>
    inTurn(async () => {
      if (!products.length || !(await NativePurchases.isBillingSupported()).isBillingSupported) return []
      const known = await NativePurchases.getProducts({ productIdentifiers: [...products], productType })
      return known.products.map(({ identifier }) => identifier)
    }),
  buy: (productIdentifier, appAccountToken) =>
    inTurn(async () => {
      try {
        // It is consumed by `finish`, which can be repeated.
        const options = { productIdentifier, productType, appAccountToken, autoAcknowledgePurchases: false }
        await NativePurchases.purchaseProduct(options)
        return 'purchased'
      } catch (error) {
        const outcome = outcomes[(error as Error).message]
        if (!outcome) throw error
        return outcome
      }
    }),
  openPurchases: () =>
    inTurn(async () => {
      const { purchases } = await NativePurchases.getPurchases({ productType })
      return purchases
        .filter(({ purchaseState }) => purchaseState === PURCHASED)
        .map(({ transactionId, appAccountToken }) => ({ token: transactionId, order: appAccountToken ?? null }))
    }),
  finish: ({ token }) => inTurn(() => NativePurchases.consumePurchase({ purchaseToken: token })),
}
