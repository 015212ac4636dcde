import { Notifier, runIsolated, type Unsubscribe } from './notifier'

/**
 * The longest delay that a browser's timer supports, in milliseconds (24 days). With a longer one it would fire at
 * once, so `after` shortens it.
 */
const MAX_TIMEOUT = 2 ** 31 - 1

type AnyObject = StateObject<unknown, unknown>

let building = 0
const postponed: (() => void)[] = []
/**
 * Runs a function at once. While a state object is being built, runs it in a microtask instead: a view may be building
 * the object while React renders, and React allows no changes of other views then.
 */
export function afterBuild(run: () => void): void {
  if (!building && !postponed.length) run()
  else if (postponed.push(run) === 1)
    queueMicrotask(() => {
      for (let next: (() => void) | undefined; (next = postponed.shift()); ) runIsolated(next)
    })
}

/**
 * State that is built on first use, rebuilt when a state that it watches changes, and disposed when nothing listens to
 * it.
 */
export abstract class StateObject<S, B = S> extends Notifier<S> {
  #provider = { name: '', keepAlive: true, remove() {} }
  #hasState: boolean
  #isStale = true
  #isBusy = false
  #isDisposed = false
  #watched = new Map<Notifier<unknown>, number>()
  #cleanups = new Set<Unsubscribe>()

  constructor(state?: S) {
    super(state as S)
    this.#hasState = state !== undefined
  }

  /**
   * Returns the new state. Called on first use and for each rebuild. It may start requests and set other state objects.
   */
  abstract build(): B

  override get state(): S {
    this.#rebuildIfStale()
    if (!this.#hasState) throw new Error(`${this.#provider.name} has no state: its build failed or has not ended`)
    return super.state
  }
  override set state(next: S) {
    this.#rebuildIfStale()
    this.#hasState = true
    super.state = next
  }

  override get version(): number {
    this.#rebuildIfStale()
    return super.version
  }

  /** True after disposal. The object isn't updated any more, so don't keep it: the provider returns a new one. */
  get isDisposed(): boolean {
    return this.#isDisposed
  }

  /** Subscribes to changes. The object isn't disposed while it has a subscription, even one without a callback. */
  override listen(onChange?: (next: S, previous: S) => void): Unsubscribe {
    this.#rebuildIfStale()
    const close = super.listen(onChange)
    return () => {
      close()
      this.#disposeIfUnused()
    }
  }

  /**
   * Rebuilds the object. Called when a user signs in while the object is in use. An `AsyncStateObject` also drops its
   * value.
   */
  protected startOver(_reason?: unknown): void {
    this.invalidate()
  }

  /**
   * Marks the state as stale. It is rebuilt in a microtask if it has listeners, otherwise on the next read. Other
   * fields of the object are kept.
   */
  invalidate(): void {
    this.#isStale = true
    queueMicrotask(() => {
      if (this.hasListeners) this.#rebuildIfStale()
    })
  }

  /** Returns the state of another object. For use in `build`: whenever that state changes, this object is rebuilt. */
  protected watch<T>(source: Notifier<T>): T {
    if (!this.#watched.has(source)) this.onDispose(source.listen(() => this.invalidate()))
    this.#watched.set(source, source.version)
    return source.state
  }

  /** Calls back once: before the next build, on disposal, or when the returned function is called. */
  protected onDispose(callback: () => void): Unsubscribe {
    const end = () => {
      if (this.#cleanups.delete(end)) callback()
    }
    this.#cleanups.add(end)
    if (this.#isDisposed) end()
    return end
  }

  /**
   * Returns a check that is true until the object is rebuilt or disposed. After an `await`, call the check before you
   * use the result: it may be outdated.
   */
  protected latest(): () => boolean {
    let isLatest = true
    this.onDispose(() => {
      isLatest = false
    })
    return () => isLatest
  }

  protected after(milliseconds: number, run: () => void): Unsubscribe {
    const timer = setTimeout(
      () => {
        end()
        run()
      },
      Math.min(milliseconds, MAX_TIMEOUT),
    )
    const end = this.onDispose(() => clearTimeout(timer))
    return end
  }

  protected every(milliseconds: number, run: () => void): Unsubscribe {
    const timer = setInterval(run, milliseconds)
    return this.onDispose(() => clearInterval(timer))
  }

  /** Keeps the object from being disposed until the promise settles. Returns the same promise. */
  protected keepAliveDuring<T>(work: Promise<T>): Promise<T> {
    const close = this.listen()
    work.then(close, close)
    return work
  }

  /** Stores the result of `build`. */
  protected setBuilt(built: B): void {
    this.state = built as unknown as S
  }

  protected fail(error: unknown): void {
    StateObject.onFailure(this.#provider.name, error)
  }

  #rebuildIfStale() {
    if (this.#isBusy || this.#isDisposed) return
    this.#isBusy = true
    for (const [source, version] of this.#watched) this.#isStale ||= source.version !== version
    if (this.#isStale) {
      building++
      this.#cleanUp()
      this.#isStale = false
      try {
        this.setBuilt(this.build())
      } catch (error) {
        this.fail(error)
      }
      building--
    }
    this.#isBusy = false
  }

  #cleanUp() {
    this.#cleanups.forEach((end) => runIsolated(end))
    this.#watched.clear()
  }

  #dispose() {
    this.#isDisposed = true
    this.#cleanUp()
    this.#provider.remove()
  }

  static #used = new Set<AnyObject>()
  static #unused = new Set<AnyObject>()

  #disposeIfUnused() {
    if (this.hasListeners || this.#isDisposed || this.#provider.keepAlive) return
    if (!StateObject.#used.size && !StateObject.#unused.size) setTimeout(StateObject.#sweep)
    StateObject.#unused.delete(this)
    StateObject.#used.add(this)
  }

  /**
   * Disposes objects that still have no listener. They were last used at least one turn of the event loop ago, so a
   * view that was being rendered then has had time to subscribe.
   */
  static #sweep() {
    const unused = StateObject.#unused
    StateObject.#unused = StateObject.#used
    StateObject.#used = new Set()
    if (StateObject.#unused.size) setTimeout(StateObject.#sweep)
    for (const object of unused) if (!object.hasListeners) object.#dispose()
  }

  /** Called for each build or load that fails. The application replaces it with a function that writes to the log. */
  static onFailure = (provider: string, error: unknown): void => console.error(provider, error)

  static #resets = new Set<() => void>()
  /** Disposes all objects and removes all overrides. Tests call it after each case. */
  static reset(): void {
    for (const reset of StateObject.#resets) reset()
    StateObject.#used.clear()
    StateObject.#unused.clear()
  }

  static #userResets = new Set<(reason?: unknown) => void>()
  /**
   * Removes the last user's data at each sign-in: unused objects are disposed, those in use are rebuilt. Objects with
   * `ofPhone` are kept.
   */
  static resetForNextUser(reason?: unknown): void {
    for (const renew of StateObject.#userResets) renew(reason)
  }

  /**
   * Returns a provider for the objects of a class. By default, an object is disposed when it has no listeners. With
   * `keepAlive` it stays until the next sign-in, with `ofPhone` it is never disposed.
   */
  static provider<A extends unknown[], O extends Notifier<unknown>>(
    this: new (
      ...args: A
    ) => O,
    name: string,
    { keepAlive = false, ofPhone = false } = {},
  ): Provider<A, O> {
    const objects = new Map<unknown, O & AnyObject>()
    let replacement: typeof this | undefined
    StateObject.#resets.add(() => {
      for (const object of objects.values()) object.#dispose()
      replacement = undefined
    })
    if (!ofPhone)
      StateObject.#userResets.add((reason) => {
        for (const object of objects.values())
          if (object.hasListeners) object.startOver(reason)
          else object.#dispose()
      })
    const use = (...args: A): O => {
      const key = keyOf(args)
      let object = objects.get(key)
      if (!object) {
        object = new (replacement ?? this)(...args) as O & AnyObject
        object.#provider = { name, keepAlive: keepAlive || ofPhone, remove: () => objects.delete(key) }
        objects.set(key, object)
      }
      object.#rebuildIfStale()
      object.#disposeIfUnused()
      return object
    }
    return Object.assign(use, {
      existing: (...args: A) => objects.get(keyOf(args)),
      invalidate: () => {
        for (const object of objects.values()) object.invalidate()
      },
      override: (type: new (...args: A) => O) => {
        replacement = type
      },
    })
  }
}

/**
 * Returns the object for these constructor arguments. It is created on first use; equal arguments return the same one.
 */
export interface Provider<A extends unknown[], O> {
  (...args: A): O
  /** Returns the object if it exists, otherwise undefined. Never creates one. */
  existing(...args: A): O | undefined
  /** Marks all objects of this provider as stale, so that they are rebuilt. */
  invalidate(): void
  /** Makes the provider create its new objects from another class. For tests. */
  override(type: new (...args: A) => O): void
}

/** Returns the same key for equal arguments. `undefined` and `null` at the end count as left out. */
function keyOf(args: unknown[]): unknown {
  const given = args.slice(0, args.findLastIndex((arg) => arg != null) + 1)
  if (given.length < 2 && typeof given[0] !== 'object') return given[0]
  return JSON.stringify(given, (_, value) => (typeof value === 'bigint' ? `${value}n` : value))
}

/**
 * The state of loaded data. A reload keeps the old `value` and `error` until it ends. If it fails, only `error`
 * changes.
 */
export interface AsyncValue<T> {
  readonly isLoading?: boolean
  readonly value?: T
  readonly error?: unknown
}

/** Thrown by a `build` if the server's response lacks data that must exist. The load is then retried later. */
export class MissingDataError extends Error {}

/**
 * A state object whose `build` may return a promise. If the data can't be loaded, `build` must reject, not return an
 * empty value: after a `MissingDataError` or a temporary HTTP error, the load is retried while the phone is online.
 */
export abstract class AsyncStateObject<T> extends StateObject<AsyncValue<T>, T | Promise<T>> {
  /** Functions given to `patch` during the current load. They are also applied to its result. */
  #changes: ((value: any) => any)[] = []
  #waiting = new Set<(reason: unknown) => void>()

  constructor() {
    super({ isLoading: true })
  }

  get value(): T | undefined {
    return this.state.value
  }
  /** Sets the value and ends loading: the result of a load in flight is ignored. Always notifies listeners. */
  set value(value: T) {
    this.state = { value }
  }

  /** Sets the value. A load in flight continues, and its result replaces this value. */
  protected setTemporarily(value: T): void {
    this.state = { ...this.state, value }
  }

  /**
   * Applies `change` to the value. If a load is in flight, `change` is applied to its result, too. The server may have
   * made the same change already, so applying it twice must be harmless.
   */
  patch(change: (value: T) => T): void {
    const { isLoading, value } = this.state
    if (isLoading) this.#changes.push(change)
    if (value !== undefined) this.setTemporarily(change(value))
  }

  /**
   * Waits for the load in flight, if any. Then resolves with the value, or rejects if the last load has failed. Also
   * rejects if another user signs in meanwhile.
   */
  get future(): Promise<T> {
    const { state } = this
    if (!state.isLoading) return 'error' in state ? Promise.reject(state.error) : Promise.resolve(state.value as T)
    if (this.isDisposed) return Promise.reject(new Error('The state object is disposed'))
    return new Promise((resolve, reject) => {
      const end = () => {
        close()
        this.#waiting.delete(cancel)
      }
      const cancel = (reason: unknown) => {
        end()
        reject(reason)
      }
      const close = this.listen(() => {
        end()
        resolve(this.future)
      })
      this.#waiting.add(cancel)
    })
  }

  /**
   * Waits for the load in flight, if any. If there is no value then, or the last load has failed, loads once more.
   * Resolves with the value or rejects with the error.
   */
  ensureLoaded(): Promise<T> {
    const ask = async () => {
      if (this.state.isLoading)
        await this.future.catch((error) => {
          if (!('error' in this.state)) throw error // `startOver` has rejected it, since the user has signed out
        })
      if (this.value == null || 'error' in this.state) this.invalidate()
      return this.future
    }
    return this.keepAliveDuring(ask())
  }

  /** Loads the value again and returns it. Rejects if that fails. */
  fetchLatest(): Promise<T> {
    this.invalidate()
    return this.future
  }

  /**
   * For use in `build`: returns the response. If it fails and there is no value yet, sets `placeholder` as the value.
   * It still rejects, so the state also has the error, and the load can be retried.
   */
  protected async withPlaceholder(placeholder: T, response: Promise<T>): Promise<T> {
    try {
      return await response
    } catch (error) {
      if (this.value === undefined) this.setTemporarily(placeholder)
      throw error
    }
  }

  /**
   * Drops the value, rejects all waiting `future`s with the reason, and loads again. The old value may belong to
   * another user.
   */
  protected override startOver(reason?: unknown): void {
    for (const giveUp of this.#waiting) giveUp(reason)
    this.state = { isLoading: true }
    this.invalidate()
  }

  protected override setBuilt(built: T | Promise<T>): void {
    if (!(built instanceof Promise)) {
      this.value = built
      return
    }
    this.state = { ...this.state, isLoading: true }
    const isLatest = this.latest()
    this.#changes = []
    // Reading the state starts the next build if it is stale. After that, or after a set, this response is outdated.
    this.keepAliveDuring(built).then(
      (value) => {
        if (this.state.isLoading && isLatest())
          this.value = this.#changes.reduce((known, change) => change(known), value)
      },
      (error) => {
        if (this.state.isLoading && isLatest()) this.fail(error)
      },
    )
  }

  /**
   * Ends loading: adds the error to the state, reports it, and lets `retryFailed` load again. The last value is kept.
   */
  protected override fail(error: unknown): void {
    super.fail(error)
    this.state = { ...this.state, isLoading: false, error }
    this.retryOnReconnect(error, () => this.invalidate())
  }

  static #failures = new Map<() => void, unknown>()

  /**
   * Lets `retryFailed` call `run` once, if it retries this kind of error. Dropped if the object is rebuilt or disposed
   * before.
   */
  protected retryOnReconnect(error: unknown, run: () => void): void {
    AsyncStateObject.#failures.set(run, error)
    this.onDispose(() => AsyncStateObject.#failures.delete(run))
  }

  /**
   * Retries the failed loads whose error passes the check. Called every 10 seconds while the phone is online, and at
   * once when the network or the connection to the server is back.
   */
  static retryFailed(shouldRetry: (error: unknown) => boolean): void {
    for (const [run, error] of [...AsyncStateObject.#failures])
      if (shouldRetry(error)) {
        AsyncStateObject.#failures.delete(run)
        run()
      }
  }
}
