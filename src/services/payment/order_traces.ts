import { list, opt, record, text } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { pause, wait } from '#/utils/wait'
import { answered } from './answered'

/** What tells whether an order has arrived. */
export class Traces extends record('Traces', { lines: list(text), held: opt(text) }) {
  /** The user has paid as much since, and got it. Something else may cost the same, and others may give him things. */
  haveComeSince(before: Traces): boolean {
    const isPaid = this.lines.some((line) => !before.lines.includes(line))
    return isPaid && (this.held === null || this.held !== before.held)
  }
}
export type Look = () => Promise<Traces>

/** Looks for what has cost so much, and for what `held` tells of it. */
export const tracesOf =
  (currency: number, amount: number, held = async (): Promise<string | undefined> => undefined): Look =>
  async () => {
    const [bill, now] = await Promise.all([UserApi.getUserRevenueBill(currency, 1), held()])
    const lines = bill.list.filter((line) => line.amount === -amount && !line.giftId) // a gift is no order
    return new Traces({ lines: lines.map(({ id }) => id), held: now ?? null })
  }

/** Milliseconds that an order waits for what is there before it. */
const PATIENCE = 3000
/** Who can't be shown that may buy all the same. */
export async function known(look: Look): Promise<Traces | null> {
  const login = loginSignal()
  const again = () => {
    login.throwIfAborted()
    return look()
  }
  const traces = look().catch(again)
  return (await Promise.race([traces.catch(() => {}), pause(login, PATIENCE)])) ?? null
}

/** Milliseconds between looks for an order: two minutes in all, for a server that may still be at it. */
const LOOKS = [0, 700, 1400, 3000, 5000, 10_000, 20_000, 30_000, 50_000]

/** Looks so often whether an order has arrived. Gives nothing when nobody can tell. */
export async function hasArrived(look: Look, before: Traces, times = LOOKS.length): Promise<boolean | undefined> {
  const login = loginSignal()
  const ask = () =>
    look().catch((error) => {
      if (error instanceof HttpError) throw error
    })
  for (const delay of LOOKS.slice(0, times)) {
    await wait(delay)
    login.throwIfAborted()
    const now = await answered(ask).catch(() => {})
    if (!now) return undefined
    if (now.haveComeSince(before)) return true
  }
  return false
}
