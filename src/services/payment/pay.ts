import { preferences } from '#/platform/storage'
import { type ActOptions, act, confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { UnknownOutcomeError } from '#/services/http/http_client'
import { authenticationUIDProvider, loginSignal } from '#/services/state_manager/authentication_state'
import { serverNow } from '#/utils/server_clock'
import { SpUtil } from '#/utils/sp_util'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { wait, waitUnlessAborted } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import { meWallerDataProvider } from './me_waller_data'

// The promise to the user: an order is sent once, and never again by itself. If its response gets lost, the bill shows
// whether it went through. If the bill doesn't show it, the server may still carry the order out, so we say that we
// don't know. For two minutes we then hold back the same order: the same goods, receiver and amount. All other orders
// go on at once.

/** Time within which the server may still carry out an order that got no response, in milliseconds. */
const HOLD = 2 * MINUTE
/** Begins the names of the preferences that say when an order without an outcome was sent. */
const OPEN = 'open_order_'
/** Orders that this window is sending, and the logins that have begun them. */
const running = new Map<string, AbortSignal>()
/** How often the browser has begun to leave the page. The page stays if only another application opens. */
let departures = 0
addEventListener('beforeunload', () => departures++)

/**
 * Sends an order. If the same one is in flight or has no outcome yet, shows a toast instead, and returns undefined. That
 * is stored, so it is also true after a restart or a new sign-in, and in other windows. `order` identifies the order.
 */
export async function sendOnce<T>(order: readonly unknown[], send: () => Promise<T>): Promise<T | undefined> {
  const login = loginSignal()
  const earlierDepartures = departures
  const name = `${OPEN}${authenticationUIDProvider().value}_${JSON.stringify(order)}`
  await forgetOldOrders()
  if ((await SpUtil.getInt(name)) || running.has(name)) {
    const isInFlight = running.get(name) === login
    showCenterToast(
      isInFlight ? tr('In payment') : tr('This may have gone through already. Check that, or try again in 2 minutes'),
    )
    return undefined
  }
  running.set(name, login)
  let isUnknown = false
  try {
    await SpUtil.setInt(name, serverNow())
    login.throwIfAborted()
    return await send()
  } catch (error) {
    isUnknown = error instanceof UnknownOutcomeError
    throw error
  } finally {
    // During a reload, the user can't read the outcome. This waits until the page has gone, so the order stays stored.
    if (departures !== earlierDepartures) await wait(3000)
    if (!isUnknown && !login.aborted) await SpUtil.removeKey(name)
    running.delete(name)
  }
}

async function forgetOldOrders(): Promise<void> {
  for (const name of await preferences.keys().catch(() => []))
    if (name.startsWith(OPEN) && Math.abs(serverNow() - (await SpUtil.getInt(name))) > HOLD)
      await SpUtil.removeKey(name)
}

interface Goods {
  currency: number
  /** The price that the user has seen. */
  amount: number
  /** The other user of a transfer. The bill names them. */
  receiver?: number
  /**
   * Returns a text that changes when the order is booked, like the date until which the user owns the goods. Needed if
   * other orders may have the same price. Returns undefined if nothing may change, since the user owns them forever.
   */
  held?: () => Promise<string | undefined>
}
interface Order extends Goods, ActOptions<boolean> {
  /** Identifies the order, see `sendOnce`. */
  order: readonly unknown[]
  /** Returns false if the server has refused the order. */
  send: () => Promise<boolean>
  /**
   * Loads the current price, and updates it on the screen. If it differs from `amount`, the order isn't sent, and a
   * toast says that the price has changed.
   */
  ask?: (() => Promise<number | undefined>) | undefined
}

/** Sends an order at the price that the user has seen, and shows the outcome. Returns whether it was booked. */
export function pay({ order, send, ask, done, next, ...goods }: Order): Promise<boolean> {
  const login = loginSignal()
  const work = async () => {
    const [isBooked, price] = await Promise.all([watchBill(goods), ask ? ask() : goods.amount])
    login.throwIfAborted()
    if (price !== goods.amount) return refuse(tr('The price has changed'))
    try {
      const isDone = await sendOnce(order, () => confirmOutcome(send(), isBooked))
      return isDone === false ? refuse(tr('Fail payment')) : !!isDone
    } finally {
      if (!login.aborted) meWallerDataProvider().refresh()
    }
  }
  return act(`order ${JSON.stringify(order)}`, [], work, { done, next })
}

/**
 * Returns a function that checks whether an order has been booked since this call: the bill has a new line with its
 * price, and the text from `held` has changed. It checks at once, and if necessary again after 3 seconds.
 */
async function watchBill({ currency, amount, receiver, held }: Goods): Promise<() => Promise<boolean>> {
  const login = loginSignal()
  const read = async () => {
    login.throwIfAborted()
    const [{ list }, value] = await Promise.all([UserApi.getUserRevenueBill(currency, 1), held?.()])
    const orders = list.filter((line) => line.amount === -amount && !line.giftId)
    const lines = orders.filter(({ targetUid }) => !receiver || targetUid === receiver)
    return { ids: lines.map(({ id }) => id), value }
  }
  /** Returns nothing if the bill can't be loaded within 3 seconds. */
  const look = () => Promise.race([read().catch(() => {}), waitUnlessAborted(login, 3000)])
  const before = await look()
  if (!before) return async () => false
  const isBooked = async () => {
    const now = await look()
    if (!now?.ids.some((id) => !before.ids.includes(id))) return false
    return now.value === undefined || now.value !== before.value
  }
  return async () => (await isBooked()) || wait(3000).then(isBooked)
}

function refuse(reason: string): false {
  showCenterToast(reason)
  return false
}
