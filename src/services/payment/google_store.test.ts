import { expect, test, vi } from 'vitest'
import { googleStore } from './google_store'

const plugin = vi.hoisted(() => ({ purchaseProduct: vi.fn(), getPurchases: vi.fn(), consumePurchase: vi.fn() }))
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: plugin, PURCHASE_TYPE: { INAPP: 'inapp' } }))

test('the plug-in tells of a purchase that was not made by failing', async () => {
  plugin.purchaseProduct.mockResolvedValueOnce({})
  expect(await googleStore.buy('coins_700', 'order 1')).toBe('purchased')
  plugin.purchaseProduct.mockRejectedValueOnce(new Error('Purchase is pending'))
  expect(await googleStore.buy('coins_700', 'order 2')).toBe('pending')
  plugin.purchaseProduct.mockRejectedValueOnce(new Error('Purchase is not purchased'))
  expect(await googleStore.buy('coins_700', 'order 3')).toBe('canceled')
  plugin.purchaseProduct.mockRejectedValueOnce(new Error('Billing setup failed'))
  await expect(googleStore.buy('coins_700', 'order 4')).rejects.toThrow('Billing setup failed')
})

test('only what has been paid is handed over', async () => {
  const purchase = (transactionId: string, purchaseState: string) => ({ transactionId, purchaseState })
  plugin.getPurchases.mockResolvedValue({ purchases: [purchase('paid', '1'), purchase('pending', '2')] })
  const [open, ...others] = await googleStore.openPurchases()
  expect(others).toEqual([])
  await googleStore.finish(open!)
  expect(plugin.consumePurchase).toHaveBeenCalledWith({ purchaseToken: 'paid' })
})
