import { int, opt, record } from '#/model/record'
import { act, type Ending } from '#/services/deeds'
import { HttpError } from '#/services/http/http_client'
import { authenticationUIDProvider, loginSignal } from '#/services/state_manager/authentication_state'
import { isTold } from '#/utils/report_failure'
import { serverNow } from '#/utils/server_clock'
import { SpUtil } from '#/utils/sp_util'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { meWallerDataProvider } from './me_waller_data'
import { hasArrived, known, Traces, tracesOf } from './order_traces'

interface Price {
  /** What the user has agreed to pay. */
  currency: number
  amount: number
  /** What it costs at this moment, if it can be had. Shows that wherever the user sees the price. */
  ask?: (() => Promise<number | undefined>) | undefined
  /** How long somebody has what is bought, for instance: a text that changes with the order. Nothing if it may not. */
  held?: (() => Promise<string | undefined>) | undefined
}

type Kind = 'order' | 'recharge'
const running = new Map<Kind, AbortSignal>()

/** Runs a payment unless another one of its kind is open. */
export async function payAlone(kind: Kind, payment: () => Promise<boolean>): Promise<boolean> {
  const login = loginSignal()
  if (running.get(kind) === login) {
    showCenterToast(tr('In payment'))
    return false
  }
  running.set(kind, login)
  try {
    return await payment()
  } finally {
    if (running.get(kind) === login) running.delete(kind)
  }
}

/**
 * Places an order once, at the price that the user has seen. Like `act`, it takes all that is sent; `send` gives false when
 * the server has refused it. Gives whether it was booked, and tells him why not.
 */
export const pay = <A extends readonly unknown[]>(
  what: string,
  given: readonly [...A],
  send: (...given: A) => Promise<boolean>,
  { done, next, ...price }: Price & Ending<boolean>,
): Promise<boolean> => {
  const name = `order_${authenticationUIDProvider().value}_${JSON.stringify([what, ...given])}`
  return payAlone('order', () => act('order', [], () => settle(name, () => send(...given), price), { done, next }))
}

async function settle(name: string, send: () => Promise<boolean>, { currency, amount, ask, held }: Price) {
  const login = loginSignal()
  const refuse = (reason: string) => {
    showCenterToast(reason)
    return false
  }
  const look = tracesOf(currency, amount, held)
  const open = await openOrder(name)
  if (open) {
    const isBooked = open.before && (await hasArrived(look, open.before, 1))
    if (isBooked) void SpUtil.removeKey(name)
    return isBooked || refuse(tr('In payment'))
  }
  const [before, price] = await Promise.all([known(look), ask ? ask() : amount])
  login.throwIfAborted()
  if (price !== amount) return refuse(tr('The price has changed'))
  await SpUtil.setRecord(name, new OpenOrder({ since: serverNow(), before }))
  try {
    return (await send()) || refuse(tr('Fail payment'))
  } catch (error) {
    if (isTold(error)) throw error
    const isUnsure = error instanceof HttpError && error.isUnsure
    const isBooked = before && (await hasArrived(look, before, isUnsure ? undefined : 3))
    if (isBooked === false && error instanceof HttpError) error.isUnsure = false
    if (!isBooked) throw error
    return true
  } finally {
    if (!login.aborted) {
      void SpUtil.removeKey(name)
      meWallerDataProvider().refresh()
    }
  }
}

/** An order whose outcome the user hasn't heard: the application or his login has ended before. Another window may know. */
class OpenOrder extends record('OpenOrder', { since: int, before: opt(Traces) }) {}

/** Milliseconds in which a server may still be at it. */
const LATEST = 2 * MINUTE

/** The same order, if it may still arrive or has done so unnoticed. */
async function openOrder(name: string): Promise<OpenOrder | undefined> {
  const order = await SpUtil.getRecord(name, OpenOrder)
  return order && serverNow() - order.since < LATEST ? order : undefined
}
