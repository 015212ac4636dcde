import { type ProductInfoModel, RechargeModel } from '#/model/me/recharge'
import { act, ask } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { paymentStateProvider } from '#/services/payment/payment_state'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { AsyncStateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import { firstGiftPackDataProvider } from './first_gift_pack_data'
import { meWallerDataProvider } from './me_waller_data'
import { type PhoneStore, phoneStore } from './phone_store'
import { retryUntilAnswered } from './retry_until_answered'

const [FOR_USERS, FOR_AGENTS] = [1, 4]
/** The login for which a purchase is running. Only one purchase can run at a time. */
let buyer: AbortSignal | undefined
const FAILED = 'payment_purchase_failed'
/**
 * Delays before each check for newly bought coins, in milliseconds. The server adds them after a message from the
 * store.
 */
const COIN_CHECK_DELAYS = [500, 1500, 3000]

/** The packages of coins that the user can buy with money in the phone's store. */
export class Payment extends AsyncStateObject<readonly ProductInfoModel[]> {
  /** Loads the packages. First finishes purchases that were paid in an earlier run of the application. */
  async build(): Promise<readonly ProductInfoModel[]> {
    const store = await phoneStore()
    await finishPurchases(store)
    return listOf(FOR_USERS, store)
  }

  /** Returns the packages of coins. If there are none yet, loads them again. */
  refreshList(): Promise<readonly ProductInfoModel[]> {
    if (!this.state.isLoading && !this.value?.length) this.invalidate()
    return this.future
  }

  async getAgentList(): Promise<readonly ProductInfoModel[]> {
    return listOf(FOR_AGENTS, await phoneStore())
  }

  /**
   * Lets the user buy a package of coins. Returns true if they have paid, and false also if the payment is still
   * pending.
   */
  async buyConsumable(productId: string, countryRechargeChannelConfigId = ''): Promise<boolean> {
    const login = loginSignal()
    if (buyer === login) {
      showCenterToast(tr('In payment'))
      return false
    }
    buyer = login
    try {
      return await this.keepAliveDuring(buy(productId, countryRechargeChannelConfigId))
    } finally {
      if (buyer === login) buyer = undefined
    }
  }
}
export const paymentProvider = Payment.provider('paymentProvider')

async function listOf(useType: number, store: PhoneStore): Promise<readonly ProductInfoModel[]> {
  const packages = (await UserApi.queryRechargeByChannel()).filter((one) => one.useType === useType)
  const known = new Set(await store.availableProducts(packages.map(({ id }) => id)))
  return packages.filter(({ id }) => known.has(id))
}

async function buy(productId: string, countryRechargeChannelConfigId: string): Promise<boolean> {
  const failure = tr('Fail payment')
  const store = await phoneStore()
  // The user can cancel this step, since the payment hasn't begun.
  const order = await ask(createOrder(store, productId, countryRechargeChannelConfigId), failure)
  if (!order) return false
  const before = meWallerDataProvider().value?.coin
  const work = async () => {
    const outcome = await purchase(store, productId, order)
    if (outcome === 'purchased') {
      void refreshAfterPurchase(before)
      await finishPurchases(store)
      return true
    }
    showCenterToast(outcome === 'pending' ? tr('In payment') : tr('Cancel payment'))
    if (outcome === 'pending') awaitPayment(store, order, before)
    return false
  }
  return act(`recharge ${order}`, [], work, { done: tr('Successful payment'), failure })
}

/**
 * Checks a pending payment each time the user returns to the application, since they pay outside of it. When they have
 * paid, shows a toast and reloads the balance.
 */
function awaitPayment(store: PhoneStore, order: string, before: number | undefined): void {
  const login = loginSignal()
  const close = lifecycleStateProvider().listen(async (state) => {
    if (login.aborted) return close()
    if (state !== 'resumed') return
    const open = await store.openPurchases().catch(() => [])
    if (login.aborted || !open.some((purchase) => purchase.order === order)) return
    close()
    showCenterToast(tr('Successful payment'))
    void refreshAfterPurchase(before)
    await finishPurchases(store)
  })
}

async function createOrder(store: PhoneStore, productId: string, countryRechargeChannelConfigId: string) {
  await finishPurchases(store)
  const [known] = await store.availableProducts([productId])
  const request = new RechargeModel({ productId, channel: 'google', merchant: 1, countryRechargeChannelConfigId })
  const order = known && (await UserApi.createRechargeGoogle(request))
  if (!order) throw new Error(`${productId} can't be ordered`)
  return order
}

/**
 * Opens the payment dialog of the store. If its result gets lost, the store's list of paid purchases shows whether the
 * user has paid.
 */
async function purchase(store: PhoneStore, productId: string, order: string) {
  try {
    return await store.buy(productId, order)
  } catch (error) {
    const open = await retryUntilAnswered(() => store.openPurchases())
    if (!open.some((purchase) => purchase.order === order)) throw error
    return 'purchased'
  }
}

/**
 * Finishes all paid purchases, so that the store sells the same packages again. A failure is only logged: this runs
 * again before the next purchase, and when the packages are loaded.
 */
async function finishPurchases(store: PhoneStore): Promise<void> {
  try {
    for (const purchase of await store.openPurchases()) await store.finish(purchase)
  } catch (error) {
    Logger.user(FAILED, 'purchase complete error', error)
  }
}

/**
 * Reloads the balance up to three times, until the number of coins differs from `before`, the number before the
 * purchase.
 */
async function refreshAfterPurchase(before: number | undefined): Promise<void> {
  const purse = meWallerDataProvider()
  const release = purse.listen()
  for (const pause of COIN_CHECK_DELAYS) {
    await wait(pause)
    purse.refresh()
    const now = await purse.future.catch(() => undefined)
    if (now && now.coin !== before) break
  }
  release()
  firstGiftPackDataProvider.existing()?.invalidate()
  paymentStateProvider().state++
}
