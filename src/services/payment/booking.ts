import { countInReply, list, opt, record, text } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { wait, waitUnlessAborted } from '#/utils/wait'
import { retryUntilAnswered } from './retry_until_answered'

/** By what an order is recognised on the bill. */
export interface Goods {
  currency: number
  amount: number
  /** Returns a text that changes with the order, like the date until which the user owns the goods; undefined if it may not. */
  held?: (() => Promise<string | undefined>) | undefined
}

/** What there was before an order: the newest lines of the bill, and what `held` gave. */
export class Before extends record('Before', { lines: list(text), held: opt(text) }) {}

/** Milliseconds that an order waits for the bill. */
const PATIENCE = 3000

/** Returns null if the bill can't be loaded in time. The order is then sent all the same, and nobody can look for it. */
export async function recordStateBefore({ currency, held }: Goods): Promise<Before | null> {
  const login = loginSignal()
  const look = async () => {
    login.throwIfAborted()
    const [{ list }, now] = await Promise.all([UserApi.getUserRevenueBill(currency, 1), held?.()])
    return new Before({ lines: list.map(({ id }) => id), held: now ?? null })
  }
  const before = look().catch(look)
  return (await Promise.race([before.catch(() => null), waitUnlessAborted(login, PATIENCE)])) ?? null
}

/** Pages of the bill that are read. Each tap of a combo can be a line. */
const PAGES = 25

/** The lines of the bill that have come since then. Throws if some can't be had: the order may be one of them. */
async function linesSince({ lines: known }: Before, currency: number) {
  const lines = []
  for (let page = 1; page <= PAGES; page++) {
    const { list } = await UserApi.getUserRevenueBill(currency, page)
    if (countInReply(list) > list.length) break
    const news = list.filter(({ id }) => !known.includes(id))
    lines.push(...news)
    if (!list.length || news.length < list.length) return lines
  }
  throw new Error('The bill is too long, or has lines that can’t be read')
}

/** Something else may have cost as much, and others may give the user the same: only both together prove the order. */
async function isBooked({ currency, amount, held }: Goods, before: Before): Promise<boolean> {
  const [lines, now = null] = await Promise.all([linesSince(before, currency), held?.()])
  const isPaid = lines.some((line) => line.amount === -amount && !line.giftId) // a gift is no order
  return isPaid && (now === null || now !== before.held)
}

/** Milliseconds between looks for an order that the server may still be carrying out: two minutes in all. */
export const LONG_CHECK_DELAYS = [0, 700, 1400, 3000, 5000, 10_000, 20_000, 30_000, 50_000]
export const SHORT_CHECK_DELAYS = LONG_CHECK_DELAYS.slice(0, 3)

/** Looks for an order on the bill, after each of the pauses. Returns undefined if the bill can't tell. */
export async function wasBooked(goods: Goods, before: Before, pauses: readonly number[]): Promise<boolean | undefined> {
  const login = loginSignal()
  const look = () =>
    isBooked(goods, before).catch((error) => {
      if (error instanceof HttpError) throw error
      return undefined
    })
  for (const pause of pauses) {
    await wait(pause)
    login.throwIfAborted()
    const isThere = await retryUntilAnswered(look).catch(() => undefined)
    if (isThere !== false) return isThere
  }
  return false
}
