import { anyJson } from '#/model/record'
import { StateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { SpUtil } from '#/utils/sp_util'
import { authenticationUIDProvider, loginSignal } from './authentication_state'
import { lifecycleStateProvider } from './phone/lifecycle_state'

const keyOf = (uid: number) => `drafts_${uid}`
const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
/** Of a form, only texts and numbers are stored: chosen files are lost with the application. */
const storable = (draft: unknown) =>
  isRecord(draft)
    ? Object.fromEntries(Object.entries(draft).filter(([, value]) => ['string', 'number'].includes(typeof value)))
    : draft

type All = Readonly<Record<string, unknown>>

/**
 * What the signed-in user has begun to write, by name. It is stored whenever the application goes into the background, where
 * the phone may end it, and deleted when the user signs out.
 */
class Drafts extends StateObject<All> {
  build(): All {
    void this.#load()
    return {}
  }

  async #load() {
    const isLatest = this.latest()
    const login = loginSignal()
    const uid = await authenticationUIDProvider().future
    const stored = (await SpUtil.getRecord(keyOf(uid), anyJson)) as All | undefined
    if (!uid || !isLatest()) return
    this.state = { ...stored, ...this.state }
    const save = () => {
      const drafts = Object.entries(this.state).map(([name, draft]) => [name, storable(draft)])
      if (!login.aborted) void SpUtil.setRecord(keyOf(uid), Object.fromEntries(drafts))
    }
    this.onDispose(lifecycleStateProvider().listen((state) => state === 'hidden' && save()))
  }

  write(name: string, draft: unknown): void {
    this.state = { ...this.state, [name]: draft }
  }
}
const draftsProvider = Drafts.provider('draftsProvider', { keepAlive: true })

type Change<T> = (next: T | ((now: T) => T) | undefined) => void

/**
 * Like `useState`, for what a user writes: it is still there when they come back to the view, even after a restart of the
 * application. Set it to undefined once it has been sent; what they have written meanwhile stays.
 */
export function useDraft<T>(name: string, first: T): [T, Change<T>] {
  const drafts = draftsProvider()
  const written = useWatch(drafts, (all) => all[name])
  const whole = (draft: unknown) => (isRecord(first) ? { ...first, ...(draft as T) } : (draft ?? first)) as T
  const change: Change<T> = (next) => {
    const now = drafts.state[name]
    if (next === undefined && now !== written) return
    drafts.write(name, typeof next === 'function' ? (next as (now: T) => T)(whole(now)) : next)
  }
  return [whole(written), change]
}
