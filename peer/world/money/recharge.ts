import { get, list, onReset, origin, post, refuse, table, text } from '../../peer'
import { decrypt } from '../../seal'
import { changeBalance, wallet } from './wallet'

const packages = [
  [700, 99],
  [3500, 499],
  [7000, 999],
  [36_000, 4999],
  [75_000, 9999],
] as const
const product = (coinAmount: number, cents: number) => ({
  id: `coins_${coinAmount}`,
  name: `${coinAmount} coins`,
  channel: 'google',
  currency: 'USD',
  currencyAmount: cents,
  coinAmount,
  merchant: 'google',
  dollarAmount: cents,
  useType: 1,
})
post('/api/recharge/package/queryByChannel', { channel: text, merchant: text }, () => [
  ...packages.map(([coins, cents]) => product(coins, cents)),
  ...packages.slice(3).map(([coins, cents]) => ({ ...product(coins, cents), id: `agent_${coins}`, useType: 4 })),
])
post('/api/recharge/package/giftBag', {}, ({ user }) =>
  packages.map(([coins, cents], i) => ({
    ...product(coins, cents),
    id: `first_${coins}`,
    originalPrice: 2 * cents,
    isBuy: wallet(user.uid).purse.isFirst,
    rewardPack: {
      id: i + 1,
      resourceVOList: [
        {
          resourceId: 1,
          prizeIcon: `${origin}/demo/props/royal_frame.webp`,
          goodsConsumeType: 2,
          durationType: 2,
          durationMillis: 604_800_000,
        },
      ],
    },
  })),
)

/** Orders that haven't been paid yet. */
const orders = new Map<string, { uid: number; product: string }>()
onReset(() => orders.clear())
let numbers = 0
post('/api/recharge/record/google/creation', { rechargeReqJson: text }, ({ rechargeReqJson, user }) => {
  const { productId } = JSON.parse(decrypt(rechargeReqJson))
  if (productId.startsWith('first_') && !wallet(user.uid).purse.isFirst) refuse('You have recharged before')
  const order = `${productId}-${++numbers}`
  orders.set(order, { uid: user.uid, product: productId })
  return order
})

/**
 * Purchases in the phone's store, which the peer replaces in a browser. A product can be bought again once its last
 * purchase is finished.
 */
const openPurchases = table((_uid: number): { token: string; order: string; product: string }[] => [])
const coinsOf = (product: string) => Number(/^(?:coins|agent|first)_(\d+)$/.exec(product)?.[1] ?? 0)
post('/store/products', { products: list(text) }, ({ products }) => products.filter(coinsOf))
get('/store/purchases', {}, ({ user }) => openPurchases(user.uid))
post('/store/finish', { token: text }, ({ token, user }) => {
  const open = openPurchases(user.uid)
  const i = open.findIndex((purchase) => purchase.token === token)
  if (i >= 0) open.splice(i, 1)
})
post('/store/buy', { product: text, order: text }, ({ product, order, user }) => {
  if (openPurchases(user.uid).some((purchase) => purchase.product === product)) refuse('You own this already')
  openPurchases(user.uid).push({ token: `paid-${order}`, order, product })
  deliver(order, product)
  return 'purchased'
})
/** Functions that give a user the extra rewards of their first recharge. */
export const firstRewards: ((uid: number) => void)[] = []

/** Handles the store's notification of a purchase: adds the coins of the order, but only once. */
function deliver(order: string, product: string): void {
  const ordered = orders.get(order)
  if (ordered?.product !== product) return
  orders.delete(order)
  changeBalance(ordered.uid, coinsOf(product), 'Recharge')
  if (product.startsWith('first_')) for (const reward of firstRewards) reward(ordered.uid)
  wallet(ordered.uid).purse.isFirst = false
}
