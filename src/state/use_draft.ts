import { StateObject } from './state_object'
import { useWatch } from './use_state_object'

/** What the signed-in user has begun to write, by a name. */
class Draft extends StateObject<unknown> {
  constructor(readonly name: string) {
    super()
  }

  build(): unknown {
    return undefined
  }
}
const draftProvider = Draft.provider('draftProvider', { keepAlive: true })

type Change<T> = (next: T | ((now: T) => T) | undefined) => void

/**
 * Like `useState`, for what a user writes: when its view closes before that was sent, it waits there for him. Set to
 * undefined, it begins anew, unless he has written on meanwhile.
 */
export function useDraft<T>(name: string, first: T): [T, Change<T>] {
  const draft = draftProvider(name)
  const written = useWatch(draft) as T | undefined
  const change: Change<T> = (next) => {
    const now = draft.state as T | undefined
    if (next === undefined && now !== written) return
    draft.state = typeof next === 'function' ? (next as (now: T) => T)(now ?? first) : next
  }
  return [written ?? first, change]
}
