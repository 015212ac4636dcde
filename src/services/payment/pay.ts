import { type ActOptions, act, confirmOutcome, refuse } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { sendOnce } from '#/services/send_once'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { wait, waitUnlessAborted } from '#/utils/wait'
import { meWallerDataProvider } from './me_waller_data'

/** The goods of an order, and how to recognise that the server has booked it. */
interface Goods {
  currency: number
  /** The price that the user has seen. */
  amount: number
  /** For a transfer: the user who gets it. The bill names them. */
  receiver?: number
  /**
   * Loads a text that the order changes, like the date until which the user owns the goods. Needed if other orders may
   * have the same price. Returns undefined if nothing changes, since the user owns the goods forever.
   */
  effect?: () => Promise<string | undefined>
}
interface Order extends Goods, ActOptions<boolean> {
  /** The values that make two orders the same, see `sendOnce`. */
  order: readonly unknown[]
  /** Returns false if the server has refused the order. */
  send: () => Promise<boolean>
  /** Loads the current price, and updates it on the screen. Returns undefined if the goods are no longer sold. */
  loadPrice?: (() => Promise<number | undefined>) | undefined
}

/**
 * Pays for an order, and shows the outcome. Returns whether it was booked. If the price has changed since the user has
 * seen it, nothing is sent, and a toast says so. If the response gets lost, the user's bill shows whether the order was
 * booked.
 */
export function pay({ order, send, loadPrice, done, next, ...goods }: Order): Promise<boolean> {
  const login = loginSignal()
  const work = async () => {
    const [isBooked, price] = await Promise.all([watchBill(goods), loadPrice ? loadPrice() : goods.amount])
    login.throwIfAborted()
    if (price !== goods.amount) return refuse(tr('The price has changed'))
    try {
      const isDone = await sendOnce(order, () => confirmOutcome(send(), isBooked))
      return isDone === false ? refuse(tr('Fail payment')) : isDone
    } finally {
      if (!login.aborted) meWallerDataProvider().refresh()
    }
  }
  return act(`order ${JSON.stringify(order)}`, [], work, { done, next })
}

/**
 * Loads the bill before an order is sent. Returns a function that checks whether the order was booked since then: the
 * bill has a new line with its price, and its `effect` is visible. If not, it checks again after 3 seconds. Without a
 * bill within 3 seconds, the order can be sent all the same, but the function returns false.
 */
async function watchBill({ currency, amount, receiver, effect }: Goods): Promise<() => Promise<boolean>> {
  const login = loginSignal()
  const load = async () => {
    login.throwIfAborted()
    const [{ list }, state] = await Promise.all([UserApi.getUserRevenueBill(currency, 1), effect?.()])
    const lines = list.filter((line) => line.amount === -amount && !line.giftId)
    return { ids: lines.filter((line) => !receiver || line.targetUid === receiver).map(({ id }) => id), state }
  }
  const look = () => Promise.race([load().catch(() => {}), waitUnlessAborted(login, 3000)])
  const before = await look()
  if (!before) return async () => false
  const isBooked = async () => {
    const now = await look()
    const isInBill = now?.ids.some((id) => !before.ids.includes(id))
    return !!isInBill && (now?.state === undefined || now.state !== before.state)
  }
  return async () => (await isBooked()) || wait(3000).then(isBooked)
}
