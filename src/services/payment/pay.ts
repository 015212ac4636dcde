import { int, list, opt, record, text } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { act, type Ending } from '#/services/deeds'
import { HttpError, OfflineError } from '#/services/http/http_client'
import { authenticationUIDProvider, loginSignal } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { isTold } from '#/utils/report_failure'
import { serverNow } from '#/utils/server_clock'
import { SpUtil } from '#/utils/sp_util'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { pause, wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import { meWallerDataProvider } from './me_waller_data'

type Look = () => Promise<readonly string[] | null | undefined>

interface Price {
  /** What the user has agreed to pay. */
  currency: number
  amount: number
  /** What it costs at this moment, if it can be had. Shows that wherever the user sees the price. */
  ask?: (() => Promise<number | undefined>) | undefined
  /**
   * Texts that tell whether an order has arrived: then there is a new one among them. Nothing when nobody can tell. By
   * default its lines in the bill.
   */
  traces?: Look | undefined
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

async function settle(name: string, send: () => Promise<boolean>, { currency, amount, ask, traces }: Price) {
  const login = loginSignal()
  const refuse = (reason: string) => {
    showCenterToast(reason)
    return false
  }
  const look = traces ?? (() => linesOf(currency, amount))
  const open = await openOrder(name)
  if (open) {
    const isBooked = open.before && (await hasArrived(look, open.before, [0]))
    if (isBooked) void SpUtil.removeKey(name)
    return isBooked || refuse(tr('In payment'))
  }
  const [before, price] = await Promise.all([known(look), ask ? ask() : amount])
  login.throwIfAborted()
  if (price !== amount) return refuse(tr('The price has changed'))
  await SpUtil.setString(name, JSON.stringify(new OpenOrder({ since: serverNow(), before })))
  try {
    return (await send()) || refuse(tr('Fail payment'))
  } catch (error) {
    if (isTold(error)) throw error
    const isUnsure = error instanceof HttpError && error.isUnsure
    const isBooked = before && (await hasArrived(look, before, isUnsure ? LOOKS : LOOKS.slice(0, 3)))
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
class OpenOrder extends record('OpenOrder', { since: int, before: opt(list(text)) }) {}

/** Milliseconds between looks for an order: two minutes in all, for a server that may still be at it. */
const LOOKS = [0, 700, 1400, 3000, 5000, 10_000, 20_000, 30_000, 50_000]
const LATEST = 2 * MINUTE

/** The same order, if it may still arrive or has done so unnoticed. */
async function openOrder(name: string): Promise<OpenOrder | undefined> {
  const stored = await SpUtil.getString(name, '')
  const order = stored ? OpenOrder.fromJson(JSON.parse(stored)) : undefined
  return order && serverNow() - order.since < LATEST ? order : undefined
}

/** A gift has a number of its own, so it never passes for an order that cost the same. */
const linesOf = async (currency: number, amount: number) =>
  (await UserApi.getUserRevenueBill(currency, 1)).list
    .filter((line) => line.amount === -amount && !line.giftId)
    .map(({ id }) => id)

/** Milliseconds that an order waits for what is there before it. */
const PATIENCE = 3000
/** Who can't be shown that may buy all the same. */
async function known(look: Look): Promise<readonly string[] | null> {
  const login = loginSignal()
  const again = () => {
    login.throwIfAborted()
    return look()
  }
  return (
    (await Promise.race([
      look()
        .catch(again)
        .catch(() => {}),
      pause(login, PATIENCE),
    ])) ?? null
  )
}

/** Whether there is anything new since. Undefined when nobody can tell. */
async function hasArrived(look: Look, before: readonly string[], looks: readonly number[]) {
  const login = loginSignal()
  const ask = () =>
    look().catch((error) => {
      if (error instanceof HttpError) throw error
    })
  for (const delay of looks) {
    await wait(delay)
    login.throwIfAborted()
    const now = await answered(ask).catch(() => {})
    if (!now) return undefined
    if (now.some((trace) => !before.includes(trace))) return true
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
