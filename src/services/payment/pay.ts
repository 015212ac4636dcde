import { type ActOptions, act, ask } from '#/services/actions'
import { safeToRepeat, UnknownOutcomeError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { isKnownFailure } from '#/utils/report_failure'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { type Goods, LONG_CHECK_DELAYS, recordStateBefore, SHORT_CHECK_DELAYS, wasBooked } from './booking'
import { meWallerDataProvider } from './me_waller_data'
import { type OpenPayment, openPaymentsProvider } from './open_payments'

type Kind = 'order' | 'recharge'
const running = new Map<Kind, AbortSignal>()

/**
 * Runs a payment and returns its result. If another one of the same kind is running, shows a toast and returns false.
 */
export async function payAlone(kind: Kind, payment: () => Promise<boolean>): Promise<boolean> {
  const login = loginSignal()
  if (running.get(kind) === login) return refuse(tr('In payment'))
  running.set(kind, login)
  try {
    return await payment()
  } finally {
    if (running.get(kind) === login) running.delete(kind)
  }
}

interface Price extends Goods {
  /**
   * Loads the current price, and updates it on the screen. If it differs from `amount`, the order isn't sent, and a
   * toast says that the price has changed.
   */
  ask?: (() => Promise<number | undefined>) | undefined
}

/**
 * Sends an order at the price that the user has seen, and shows the outcome. `what` and `given` identify the order:
 * after a restart with an unknown outcome, the same one isn't sent again for two minutes. `send` returns false if the
 * server has refused the order. Returns whether it was booked.
 */
export function pay<A extends readonly unknown[]>(
  what: string,
  given: readonly [...A],
  send: (...given: NoInfer<A>) => Promise<boolean>,
  { done, next, ...price }: Price & ActOptions<boolean>,
): Promise<boolean> {
  const order = [what, ...given]
  return payAlone('order', async () => {
    const earlier = await openPaymentsProvider().find(order)
    if (earlier) return reportEarlierPayment(earlier, price)
    return act('order', [], () => placeOrder(order, () => send(...given), price), { done, next })
  })
}

/**
 * Checks an order that was in flight before a restart, and shows the outcome in a toast. Returns whether it was booked.
 */
async function reportEarlierPayment(earlier: OpenPayment, goods: Goods): Promise<boolean> {
  const login = loginSignal()
  const isBooked = earlier.before && (await ask(wasBooked(goods, earlier.before, [0])))
  login.throwIfAborted()
  if (!isBooked) return refuse(tr('In payment'))
  openPaymentsProvider().close(earlier)
  showCenterToast(tr('Your earlier payment went through. You were not charged again'), { displayTime: 4000 })
  return true
}

/** Time within which the server may still book an order that got no response, in milliseconds. */
const BOOKING_TIME = 2 * MINUTE

async function placeOrder(
  order: unknown,
  send: () => Promise<boolean>,
  { ask: findPrice, ...goods }: Price,
): Promise<boolean> {
  const login = loginSignal()
  const [before, price] = await Promise.all([recordStateBefore(goods), findPrice ? findPrice() : goods.amount])
  login.throwIfAborted()
  if (price !== goods.amount) return refuse(tr('The price has changed'))
  const request = async () => {
    try {
      return (await send()) || refuse(tr('Fail payment'))
    } catch (error) {
      if (isKnownFailure(error) || !before) throw error
      const isBooked = await wasBooked(
        goods,
        before,
        error instanceof UnknownOutcomeError ? LONG_CHECK_DELAYS : SHORT_CHECK_DELAYS,
      )
      if (isBooked) return true
      throw isBooked === false ? safeToRepeat(error) : error
    }
  }
  try {
    return await openPaymentsProvider().make(order, BOOKING_TIME, request, before)
  } finally {
    if (!login.aborted) meWallerDataProvider().refresh()
  }
}

function refuse(reason: string): false {
  showCenterToast(reason)
  return false
}
