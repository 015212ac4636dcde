/** Cancels the subscription or timer that it was returned for. Safe to call more than once. */
export type Unsubscribe = () => void
interface Listener<S> {
  onChange(next: S, previous: S): void
}

/** Calls a function. If it throws, the caller continues, and the error goes to the handler of uncaught errors. */
export function runIsolated(call: () => void): void {
  try {
    call()
  } catch (error) {
    queueMicrotask(() => {
      throw error
    })
  }
}

/**
 * Holds a state. Each change calls all listeners once, before the assignment returns, and in the order of the changes.
 */
export class Notifier<S> {
  #state: S
  #version = 0
  #listeners = new Set<Listener<S>>()
  #pending: { next: S; previous: S; to: IterableIterator<Listener<S>> }[] = []

  constructor(state: S) {
    this.#state = state
  }

  get state(): S {
    return this.#state
  }
  /** Notifies listeners, unless the new state is the same object or an equal primitive value. */
  set state(next: S) {
    if (!Object.is(next, this.#state)) this.#publish(next)
  }

  /**
   * Notifies listeners although the state is the same object. Needed after a change inside it, like `push` on an array.
   */
  notifyListeners(): void {
    this.#publish(this.#state)
  }

  /**
   * Increases with each notification. So it also differs after a change inside the state, when `state` is the same
   * object.
   */
  get version(): number {
    return this.#version
  }

  listen(onChange: (next: S, previous: S) => void = () => {}): Unsubscribe {
    const listener: Listener<S> = { onChange }
    this.#listeners.add(listener)
    return () => {
      this.#listeners.delete(listener)
    }
  }

  protected get hasListeners(): boolean {
    return this.#listeners.size > 0
  }

  #publish(next: S) {
    this.#pending.push({ next, previous: this.#state, to: [...this.#listeners].values() })
    this.#state = next
    this.#version++
    // A listener may set the state, which runs this loop inside the outer one. The inner loop first finishes the
    // earlier change, so that every listener gets the changes in order.
    while (this.#pending[0]) {
      const { next, previous, to } = this.#pending[0]
      for (const listener of to) if (this.#listeners.has(listener)) runIsolated(() => listener.onChange(next, previous))
      this.#pending.shift()
    }
  }
}
