import { Notifier, runIsolated, type Unsubscribe } from './notifier'

/** Milliseconds that a browser can wait: 24 days. For more it wouldn't wait at all. */
const MAX_TIMEOUT = 2 ** 31 - 1

type AnyObject = StateObject<unknown, unknown>

let building = 0
const postponed: (() => void)[] = []
/** Runs at once, but after the turn while an object is being built: a view may be building it as it renders. */
export function afterBuild(run: () => void): void {
  if (!building && !postponed.length) run()
  else if (postponed.push(run) === 1)
    queueMicrotask(() => {
      for (let next: (() => void) | undefined; (next = postponed.shift()); ) runIsolated(next)
    })
}

/** State that is built on first use, built anew when what it watches changes, and disposed when nobody listens. */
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

  /** Gives the first state. It may start work and set other objects. */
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

  /** Whether the object has gone. The provider gives another one then. */
  get isDisposed(): boolean {
    return this.#isDisposed
  }

  /** Also keeps the object; without a callback it does only that. */
  override listen(onChange?: (next: S, previous: S) => void): Unsubscribe {
    this.#rebuildIfStale()
    const close = super.listen(onChange)
    return () => {
      close()
      this.#disposeIfUnused()
    }
  }

  /** Has the object built anew as if it were the first time. Who waits for it hears the reason. */
  protected startOver(_reason?: unknown): void {
    this.invalidate()
  }

  /** Has the object built anew: after the turn if somebody listens, else at its next use. Its members stay. */
  invalidate(): void {
    this.#isStale = true
    queueMicrotask(() => {
      if (this.hasListeners) this.#rebuildIfStale()
    })
  }

  /** Reads a state and has this object built anew whenever that changes. */
  protected watch<T>(source: Notifier<T>): T {
    if (!this.#watched.has(source)) this.onDispose(source.listen(() => this.invalidate()))
    this.#watched.set(source, source.version)
    return source.state
  }

  /** Calls back before the next build or when the object is disposed; calling the result does so now. */
  protected onDispose(callback: () => void): Unsubscribe {
    const end = () => {
      if (this.#cleanups.delete(end)) callback()
    }
    this.#cleanups.add(end)
    if (this.#isDisposed) end()
    return end
  }

  /** Gives a function that tells whether the object is neither built anew since nor disposed. */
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

  /** Keeps the object until the work has ended. */
  protected keepAliveDuring<T>(work: Promise<T>): Promise<T> {
    const close = this.listen()
    work.then(close, close)
    return work
  }

  /** Makes the state of what `build` gave. */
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

  /** Disposes what was left alone for a whole turn, in which React may have rendered a view that listens. */
  static #sweep() {
    const unused = StateObject.#unused
    StateObject.#unused = StateObject.#used
    StateObject.#used = new Set()
    if (StateObject.#unused.size) setTimeout(StateObject.#sweep)
    for (const object of unused) if (!object.hasListeners) object.#dispose()
  }

  /** Hears of every build that fails. */
  static onFailure = (provider: string, error: unknown): void => console.error(provider, error)

  static #resets = new Set<() => void>()
  /** Disposes all objects and drops all overrides, between tests. */
  static reset(): void {
    for (const reset of StateObject.#resets) reset()
    StateObject.#used.clear()
    StateObject.#unused.clear()
  }

  static #userResets = new Set<(reason?: unknown) => void>()
  /** Ends everything that belongs to the user before the next one comes: what nobody listens to goes, the rest begins anew. */
  static resetForNextUser(reason?: unknown): void {
    for (const renew of StateObject.#userResets) renew(reason)
  }

  /** Declares the objects of a class. With `keepAlive` they stay until another user signs in, with `ofPhone` for ever. */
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

/** Gives the object for the arguments of its constructor, one for equal arguments, made on first use. */
export interface Provider<A extends unknown[], O> {
  (...args: A): O
  /** The object if there is one; makes none. */
  existing(...args: A): O | undefined
  /** Has all objects built anew. */
  invalidate(): void
  /** Makes objects of another class, in tests. */
  override(type: new (...args: A) => O): void
}

/** Equal arguments have equal keys. One that is left out counts as none. */
function keyOf(args: unknown[]): unknown {
  const given = args.slice(0, args.findLastIndex((arg) => arg != null) + 1)
  if (given.length < 2 && typeof given[0] !== 'object') return given[0]
  return JSON.stringify(given, (_, value) => (typeof value === 'bigint' ? `${value}n` : value))
}

/** Loading, a value or an error. While loading and after an error, the value before stays. */
export interface AsyncValue<T> {
  readonly isLoading?: boolean
  readonly value?: T
  readonly error?: unknown
}

/** The server has named nothing of what surely exists. */
export class MissingDataError extends Error {}

/**
 * A state object whose build may take time. One that can't have what it needs fails, and never gives "nothing" instead: it
 * is built anew by itself once the server can be reached.
 */
export abstract class AsyncStateObject<T> extends StateObject<AsyncValue<T>, T | Promise<T>> {
  /** What has changed since the value on its way was asked for. */
  #changes: ((value: any) => any)[] = []
  #waiting = new Set<(reason: unknown) => void>()

  constructor() {
    super({ isLoading: true })
  }

  get value(): T | undefined {
    return this.state.value
  }
  /** Ends loading. Always counts as a change. */
  set value(value: T) {
    this.state = { value }
  }

  /** Changes the value for the time being: what is loading takes its place. */
  protected setTemporarily(value: T): void {
    this.state = { ...this.state, value }
  }

  /** Changes a part of the value, also in the one that is loading. That may hold the change already. */
  patch(change: (value: T) => T): void {
    const { isLoading, value } = this.state
    if (isLoading) this.#changes.push(change)
    if (value !== undefined) this.setTemporarily(change(value))
  }

  /** The value, once nothing is loading. */
  get future(): Promise<T> {
    const { state } = this
    if (!state.isLoading) return 'error' in state ? Promise.reject(state.error) : Promise.resolve(state.value as T)
    if (this.isDisposed) return Promise.reject(new Error('The object has gone'))
    return new Promise((resolve, reject) => {
      const end = () => {
        close()
        this.#waiting.delete(giveUp)
      }
      const giveUp = (reason: unknown) => {
        end()
        reject(reason)
      }
      const close = this.listen(() => {
        end()
        resolve(this.future)
      })
      this.#waiting.add(giveUp)
    })
  }

  /** The same for a user who needs it now: what couldn't be had until then is asked for again. */
  ensureLoaded(): Promise<T> {
    const ask = async () => {
      if (this.state.isLoading)
        await this.future.catch((error) => {
          if (!('error' in this.state)) throw error // the user has gone
        })
      if (this.value == null || 'error' in this.state) this.invalidate()
      return this.future
    }
    return this.keepAliveDuring(ask())
  }

  /** Loads the value again and gives it. Fails if that fails, where a `refresh` never does. */
  fetchLatest(): Promise<T> {
    this.invalidate()
    return this.future
  }

  /** An answer. While there is none, something stands in for the value, and the build fails as always. */
  protected async withPlaceholder(standIn: T, answer: Promise<T>): Promise<T> {
    try {
      return await answer
    } catch (error) {
      if (this.value === undefined) this.setTemporarily(standIn)
      throw error
    }
  }

  /** The value goes at once. */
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
    // Reading the state starts the next build if one is due. Then, or after a set, this answer comes too late.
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

  /** Makes the error the state and reports it. */
  protected override fail(error: unknown): void {
    super.fail(error)
    this.state = { ...this.state, isLoading: false, error }
    this.retryOnReconnect(error, () => this.invalidate())
  }

  static #failures = new Map<() => void, unknown>()

  /** Has something that has failed done again by `retryFailed`, unless the object is built anew before. */
  protected retryOnReconnect(error: unknown, run: () => void): void {
    AsyncStateObject.#failures.set(run, error)
    this.onDispose(() => AsyncStateObject.#failures.delete(run))
  }

  /** Asks again for what couldn't be had: the server can be reached again. */
  static retryFailed(isWorthIt: (error: unknown) => boolean): void {
    for (const [run, error] of [...AsyncStateObject.#failures])
      if (isWorthIt(error)) {
        AsyncStateObject.#failures.delete(run)
        run()
      }
  }
}
