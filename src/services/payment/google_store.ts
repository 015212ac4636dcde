import { NativePurchases, PURCHASE_TYPE } from '@capgo/native-purchases'
import type { PhoneStore } from './phone_store'

const productType = PURCHASE_TYPE.INAPP
const PURCHASED = '1'

/** All that the plug-in tells of a purchase that wasn't made. */
const outcomes: Readonly<Record<string, 'pending' | 'canceled'>> = {
  'Purchase is pending': 'pending',
  'Purchase is not purchased': 'canceled',
}

export const googleStore: PhoneStore = {
  async known(productIdentifiers) {
    if (!productIdentifiers.length || !(await NativePurchases.isBillingSupported()).isBillingSupported) return []
    const { products } = await NativePurchases.getProducts({
      productIdentifiers: [...productIdentifiers],
      productType,
    })
    return products.map(({ identifier }) => identifier)
  },
  async buy(productIdentifier, appAccountToken) {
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
  },
  async openPurchases() {
    const { purchases } = await NativePurchases.getPurchases({ productType })
    return purchases
      .filter(({ purchaseState }) => purchaseState === PURCHASED)
      .map(({ transactionId, appAccountToken }) => ({ token: transactionId, order: appAccountToken ?? null }))
  },
  finish: ({ token }) => NativePurchases.consumePurchase({ purchaseToken: token }),
}
