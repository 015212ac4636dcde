/** Ends what it was given for. Calling it again does nothing. */
export type Unsubscribe = () => void
interface Listener<S> {
  onChange(next: S, previous: S): void
}

/** Calls; a failure stops nothing and goes to the handler of uncaught errors. */
export function runIsolated(call: () => void): void {
  try {
    call()
  } catch (error) {
    queueMicrotask(() => {
      throw error
    })
  }
}

/** Holds a state and tells its listeners of every change: one call a set, in order, before the set returns. */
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
  /** Tells nobody when it is the same already. */
  set state(next: S) {
    if (!Object.is(next, this.#state)) this.#publish(next)
  }

  /** Tells everybody although the state is the same, after a change inside it. */
  notifyListeners(): void {
    this.#publish(this.#state)
  }

  /** Grows with every set and announcement. */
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
    // A set inside a listener runs this loop too. It goes on where the outer one stands, so everybody hears in order.
    while (this.#pending[0]) {
      const { next, previous, to } = this.#pending[0]
      for (const listener of to) if (this.#listeners.has(listener)) runIsolated(() => listener.onChange(next, previous))
      this.#pending.shift()
    }
  }
}
