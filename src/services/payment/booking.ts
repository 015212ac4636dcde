import { countInReply, list, opt, record, text } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { wait, waitUnlessAborted } from '#/utils/wait'
import { retryUntilAnswered } from './retry_until_answered'

/** The properties by which an order is found on the user's bill, the server's list of all changes to their balance. */
export interface Goods {
  currency: number
  amount: number
  /**
   * Returns a text that changes when the order is booked, like the date until which the user owns the goods. Returns
   * undefined if it might not change, for example because they own the goods forever.
   */
  held?: (() => Promise<string | undefined>) | undefined
}

/** State before an order is sent: ids of the newest lines of the bill, and the text from `held`. */
export class Before extends record('Before', { lines: list(text), held: opt(text) }) {}

/** Maximum time that loading the bill may delay an order, in milliseconds. */
const MAX_WAIT = 3000

/**
 * Loads the bill before an order is sent. Returns null if that takes longer than 3 seconds or fails. The order is still
 * sent then, but if its response gets lost, we can't find out whether it was booked.
 */
export async function recordStateBefore({ currency, held }: Goods): Promise<Before | null> {
  const login = loginSignal()
  const look = async () => {
    login.throwIfAborted()
    const [{ list }, now] = await Promise.all([UserApi.getUserRevenueBill(currency, 1), held?.()])
    return new Before({ lines: list.map(({ id }) => id), held: now ?? null })
  }
  const before = look().catch(look)
  return (await Promise.race([before.catch(() => null), waitUnlessAborted(login, MAX_WAIT)])) ?? null
}

/** Maximum number of pages of the bill to read. There can be many new lines: each gift of a combo has its own. */
const PAGES = 25

/**
 * Returns the lines that were added to the bill since `before` was recorded. Throws if a line can't be read or the bill
 * has too many new pages, because the order may be in the missing part.
 */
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

/**
 * Returns whether an order was booked: the bill has a new line with its price, and the text from `held`, if there is
 * one, has changed. Both are checked, because another purchase may have the same price, and a present may change the
 * text.
 */
async function isBooked({ currency, amount, held }: Goods, before: Before): Promise<boolean> {
  const [lines, now = null] = await Promise.all([linesSince(before, currency), held?.()])
  const isPaid = lines.some((line) => line.amount === -amount && !line.giftId) // leaves out gifts
  return isPaid && (now === null || now !== before.held)
}

/**
 * Delays before each check whether an order was booked, in milliseconds. The server may need up to two minutes to book
 * it.
 */
export const LONG_CHECK_DELAYS = [0, 700, 1400, 3000, 5000, 10_000, 20_000, 30_000, 50_000]
export const SHORT_CHECK_DELAYS = LONG_CHECK_DELAYS.slice(0, 3)

/**
 * Checks the bill after each of the delays, until the order is there. Returns false if it is missing even in the last
 * check, and undefined if the bill can't be read.
 */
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
