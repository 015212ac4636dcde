import { anyJson } from '#/model/record'
import { StateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { SpUtil } from '#/utils/sp_util'
import { authenticationIsLoginProvider, authenticationUIDProvider, loginSignal } from './authentication_state'
import { lifecycleStateProvider } from './phone/lifecycle_state'

const keyOf = (uid: number) => `drafts_${uid}`
const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
/** Returns the part of a draft that can be stored. Of a form, these are only texts and numbers, not chosen files. */
const storable = (draft: unknown) =>
  isRecord(draft)
    ? Object.fromEntries(Object.entries(draft).filter(([, value]) => ['string', 'number'].includes(typeof value)))
    : draft

type All = Readonly<Record<string, unknown>>

/**
 * Unsent texts and forms of the signed-in user, by name. They are stored when the application goes into the background,
 * because the phone may end it there, and when one of them is deleted: a text that was sent must not come back. They are
 * deleted when the user signs out.
 */
class Drafts extends StateObject<All> {
  #save = () => {}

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
    this.#save = () => {
      const drafts = Object.entries(this.state).map(([name, draft]) => [name, storable(draft)])
      // A sign-out deletes the stored drafts at once, but the login ends only after the server's response.
      if (!login.aborted && authenticationIsLoginProvider().state)
        void SpUtil.setRecord(keyOf(uid), Object.fromEntries(drafts))
    }
    this.onDispose(lifecycleStateProvider().listen((state) => state === 'hidden' && this.#save()))
  }

  write(name: string, draft: unknown): void {
    this.state = { ...this.state, [name]: draft }
    if (draft === undefined) this.#save()
  }
}
const draftsProvider = Drafts.provider('draftsProvider', { keepAlive: true })

type Change<T> = (next: T | ((now: T) => T) | undefined) => void

/**
 * Like `useState`, for a text or form that the user writes. The draft is still there when they return to the view, even
 * after a restart. Set it to undefined after sending: this deletes it, unless the user has changed it meanwhile.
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
