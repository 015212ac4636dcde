import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js'
import { md5 } from '@noble/hashes/legacy.js'
import { preferences } from '#/platform/storage'
import { serverNow } from '#/utils/server_clock'
import { SpUtil } from '#/utils/sp_util'
import { MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { confirmOutcome, refuse } from './actions'
import { UnknownOutcomeError } from './http/http_client'
import { authenticationUIDProvider, loginSignal } from './state_manager/authentication_state'

// An order is a request that spends or creates something. It is stored from before it is sent until the user has seen
// its outcome. If that never happens, since the response got lost or the page was closed, the server may still carry
// the order out. So for two minutes the user can't place the same order again. Other orders aren't affected.

/** Time within which the server may still carry out an order, in milliseconds. */
const HOLD = 2 * MINUTE
/** Prefix of the preferences that contain the time at which an order was sent. */
const PREFIX = 'open_order_'

/** Names of the orders that this window is sending. */
const inFlight = new Set<string>()

/**
 * Number of times that the browser has begun to leave the page. If the user has opened another application, the page
 * stays.
 */
let departures = 0
addEventListener('beforeunload', () => departures++)

/**
 * Sends an order and returns its result. If the same order is in flight or has no known outcome, shows a toast instead,
 * and returns null. This also works after a restart or a new sign-in, and in other windows. `order` has the values that
 * make two orders the same, for example the goods and the receiver.
 */
export async function sendOnce<T>(order: readonly unknown[], send: () => Promise<T>): Promise<T | null> {
  const login = loginSignal()
  // The digest hides from the next user of the phone what was ordered.
  const digest = bytesToHex(md5(utf8ToBytes(JSON.stringify(order))))
  const name = `${PREFIX}${authenticationUIDProvider().value}_${digest}`
  const isStored = (await storedOrders()).includes(name)
  if (inFlight.has(name)) return refuse(tr('In payment'))
  if (isStored) return refuse(tr('This may have gone through already. Check that, or try again in 2 minutes'))

  inFlight.add(name)
  const departuresBefore = departures
  let isUnknown = false
  try {
    await SpUtil.setInt(name, serverNow())
    login.throwIfAborted()
    return await send()
  } catch (error) {
    isUnknown = error instanceof UnknownOutcomeError
    throw error
  } finally {
    // During a reload, the user can't read the outcome. The page is gone before this ends, so the order stays stored.
    if (departures !== departuresBefore) await wait(3000)
    if (!isUnknown && !login.aborted) await SpUtil.removeKey(name)
    inFlight.delete(name)
  }
}

/** Returns the names of the stored orders, and deletes those that are older than two minutes. */
async function storedOrders(): Promise<readonly string[]> {
  const open: string[] = []
  for (const name of await preferences.keys().catch(() => []))
    if (name.startsWith(PREFIX)) {
      const isOld = Math.abs(serverNow() - (await SpUtil.getInt(name))) > HOLD
      if (isOld) await SpUtil.removeKey(name)
      else open.push(name)
    }
  return open
}

/**
 * Creates something that may exist only once, like the user's own room, or changes it if it exists already: an earlier
 * attempt may have created it although the response got lost. `find` returns undefined if it doesn't exist. Returns null
 * if an earlier attempt may still create it, see `sendOnce`.
 */
export async function createOrUpdate<M, T>(
  order: readonly unknown[],
  find: () => Promise<M | undefined>,
  create: () => Promise<T>,
  change: (made: M) => Promise<T>,
): Promise<T | null> {
  const made = await find()
  if (made !== undefined) return change(made)
  const changeIfMade = async () => {
    const made = await find()
    return made !== undefined && change(made)
  }
  return sendOnce(order, () => confirmOutcome(create(), changeIfMade))
}
