import { Notifier } from '#/state/notifier'

export interface DebugEvent {
  readonly time: Date
  readonly name: string
  readonly message?: string
  readonly details?: object
  readonly isError?: boolean
}

type Shown<S> = Readonly<S & { enable: boolean; updatedAt: Date }>

/**
 * Data for the debug panel of a service. In development builds, it is enabled from the start. While it is disabled, it
 * stores only the values that were set by `setStatus`.
 */
export class DebugController<S extends object> extends Notifier<Shown<S>> {
  #status: Partial<S> = {}

  constructor(private readonly start: () => S) {
    super({ updatedAt: new Date(), enable: import.meta.env.DEV, ...start() })
  }

  configure(enable: boolean): void {
    if (enable) this.state = { ...this.state, ...this.#status, enable, updatedAt: new Date() }
    else this.#restart(false)
  }

  clear(): void {
    this.#restart(this.state.enable)
  }

  update(changes: Partial<S>): void {
    if (this.state.enable) this.state = { ...this.state, ...changes, updatedAt: new Date() }
  }

  /**
   * Updates values that must be right at any time, such as the connection status. Works while the panel is disabled,
   * too.
   */
  setStatus(changes: Partial<S>): void {
    this.#status = { ...this.#status, ...changes }
    this.update(changes)
  }

  /** Returns the list with a new event at the beginning, and at most `most` events. */
  protected newest(events: readonly DebugEvent[], most: number, event: Omit<DebugEvent, 'time'>): DebugEvent[] {
    return [{ time: new Date(), ...event }, ...events].slice(0, most)
  }

  /** Deletes all data except the values that were set by `setStatus`. */
  #restart(enable: boolean) {
    this.state = { updatedAt: new Date(), enable, ...this.start(), ...this.#status }
  }
}
