import { UserApi } from '#/services/api/user_api'
import { act, type Ending } from '#/services/deeds'
import { HttpError, OfflineError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { isTold } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { pause, wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import { meWallerDataProvider } from './me_waller_data'

interface Order extends Ending<boolean> {
  /** What the user has agreed to pay. */
  currency: number
  amount: number
  /** What it costs at this moment, if it can be had. Shows that wherever the user sees the price. */
  ask?: (() => Promise<number | undefined>) | undefined
  /** Places the order. False when the server has refused it. */
  send: () => Promise<boolean>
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

/** Places an order once, at the price that the user has seen. Gives whether it was booked, and tells him why not. */
export const pay = ({ done, next, ...order }: Order): Promise<boolean> =>
  payAlone('order', () => act('order', () => settle(order), { done, next }))

async function settle({ currency, amount, ask, send }: Order): Promise<boolean> {
  const login = loginSignal()
  const refuse = (reason: string) => {
    showCenterToast(reason)
    return false
  }
  const [before, price] = await Promise.all([knownLines(currency), ask ? ask() : amount])
  login.throwIfAborted()
  if (price !== amount) return refuse(tr('The price has changed'))
  try {
    return (await send()) || refuse(tr('Fail payment'))
  } catch (error) {
    if (isTold(error)) throw error
    const isUnsure = error instanceof HttpError && error.isUnsure
    const isBooked = before && (await isInBill(currency, amount, before, isUnsure ? LOOKS : LOOKS.slice(0, 3)))
    if (isBooked === false && error instanceof HttpError) error.isUnsure = false
    if (!isBooked) throw error
    return true
  } finally {
    if (!login.aborted) meWallerDataProvider().refresh()
  }
}

const latestLines = async (currency: number) => (await UserApi.getUserRevenueBill(currency, 1)).list

/** Milliseconds that an order waits for the bill. */
const PATIENCE = 3000
/** What stands in the bill before an order. Who has no readable bill may buy all the same. */
async function knownLines(currency: number): Promise<ReadonlySet<string> | undefined> {
  const login = loginSignal()
  const again = () => {
    login.throwIfAborted()
    return latestLines(currency)
  }
  const lines = latestLines(currency).catch(again)
  const known = await Promise.race([lines.catch(() => {}), pause(login, PATIENCE)])
  return known ? new Set(known.map(({ id }) => id)) : undefined
}

/** Milliseconds between looks into the bill: two minutes in all, for a server that may still be at it. */
const LOOKS = [0, 700, 1400, 3000, 5000, 10_000, 20_000, 30_000, 50_000]

/** After a lost answer the bill tells whether the order has arrived. Undefined when it can't be had. */
async function isInBill(currency: number, amount: number, before: ReadonlySet<string>, looks: readonly number[]) {
  const ask = () =>
    latestLines(currency).catch((error) => {
      if (error instanceof HttpError) throw error
    })
  for (const delay of looks) {
    await wait(delay)
    const lines = await answered(ask).catch(() => {})
    if (!lines) return undefined
    if (lines.some((line) => !before.has(line.id) && line.amount === -amount)) return true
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
