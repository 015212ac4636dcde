import { expect, test, vi } from 'vitest'
import { googleStore } from './google_store'

const plugin = vi.hoisted(() => ({ purchaseProduct: vi.fn(), getPurchases: vi.fn(), consumePurchase: vi.fn() }))
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: plugin, PURCHASE_TYPE: { INAPP: 'inapp' } }))

const notPurchased = 'Purchase is not purchased'
test.each([
  ['Purchase is pending', undefined, 'pending'],
  [notPurchased, 'USER_CANCELED', 'canceled'],
  [notPurchased, 'NETWORK_ERROR', 'unknown'],
  ['Billing setup failed', undefined, 'unknown'],
])('when the plug-in fails with "%s" (%s), the outcome is: %s', async (message, code, outcome) => {
  plugin.purchaseProduct.mockRejectedValueOnce(Object.assign(new Error(message), { code }))
  expect(await googleStore.buy('coins_700', 'order').catch(() => 'unknown')).toBe(outcome)
})

test('a pending purchase isn’t returned, and a paid one can be finished', async () => {
  const purchase = (transactionId: string, purchaseState: string) => ({ transactionId, purchaseState })
  plugin.getPurchases.mockResolvedValue({ purchases: [purchase('paid', '1'), purchase('pending', '2')] })
  const [open, ...others] = await googleStore.openPurchases()
  expect(others).toEqual([])
  await googleStore.finish(open!)
  expect(plugin.consumePurchase).toHaveBeenCalledWith({ purchaseToken: 'paid' })
})
