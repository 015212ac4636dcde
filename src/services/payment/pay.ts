import type { UserPurseListItemModel } from '#/model/me/purse'
import { overlay } from '#/overlay/overlay'
import { UserApi } from '#/services/api/user_api'
import { OfflineError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { isTold, reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { pause, wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import { meWallerDataProvider } from './me_waller_data'

interface Order {
  /** What the user has agreed to pay. */
  currency: number
  amount: number
  /** What it costs at this moment, if it can be had. */
  ask?: (() => Promise<number | undefined>) | undefined
  /** Places the order. False when the server has refused it. */
  send: () => Promise<boolean>
}

type Kind = 'order' | 'recharge'
const running = new Set<Kind>()

/** Runs a payment unless another one of its kind is on its way. */
export async function payAlone(kind: Kind, payment: () => Promise<boolean>): Promise<boolean> {
  if (running.has(kind)) {
    showCenterToast(tr('In payment'))
    return false
  }
  running.add(kind)
  try {
    return await payment()
  } finally {
    running.delete(kind)
  }
}

/** Places an order once, at the price that the user has seen. Gives whether it was booked, and tells him why not. */
export const pay = (order: Order): Promise<boolean> =>
  payAlone('order', async () => {
    const paying = settle(order).catch((error) => {
      reportFailure('payment_failed', 'pay error', error)
      return false
    })
    // Who gives up waiting hears of the outcome all the same.
    await overlay.loadingWhile(paying).catch(() => {})
    const isBooked = await paying
    meWallerDataProvider().refresh()
    return isBooked
  })

async function settle({ currency, amount, ask, send }: Order): Promise<boolean> {
  const [before, price] = await Promise.all([latestLines(currency), ask ? ask() : amount])
  if (price !== amount) {
    showCenterToast(tr('The price has changed'))
    return false
  }
  try {
    if (await send()) return true
    showCenterToast(tr('Fail payment'))
    return false
  } catch (error) {
    if (isTold(error) || !(await isInBill(currency, amount, before))) throw error
    return true
  }
}

const latestLines = async (currency: number) => (await UserApi.getUserRevenueBill(currency, 1)).list

/** After a lost answer the bill tells whether the order had arrived. It may be a little late. */
async function isInBill(currency: number, amount: number, before: readonly UserPurseListItemModel[]): Promise<boolean> {
  const known = new Set(before.map(({ id }) => id))
  for (const delay of [0, 700, 1400]) {
    await wait(delay)
    const lines = await answered(() => latestLines(currency))
    if (lines.some((line) => !known.has(line.id) && Math.abs(line.amount ?? 0) === amount)) return true
  }
  return false
}

const REFUSALS = 3
/** Asks until there is an answer, or a third refusal: without it, nobody knows whether the user has paid. */
export async function answered<T>(ask: () => Promise<T>): Promise<T> {
  const signal = loginSignal()
  for (let refusals = 0; ; ) {
    try {
      return await ask()
    } catch (error) {
      if (isTold(error) && !(error instanceof OfflineError) && ++refusals === REFUSALS) throw error
    }
    do await pause(signal, 1000)
    while (!signal.aborted && !hasNetworkProvider().state)
    signal.throwIfAborted()
  }
}
