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
 * What a developer may see of a service. It is on from the start in builds for developers only; while off, it keeps nothing
 * but how things stand.
 */
export class DebugController<S extends object> extends Notifier<Shown<S>> {
  #standing: Partial<S> = {}

  constructor(private readonly start: () => S) {
    super({ updatedAt: new Date(), enable: import.meta.env.DEV, ...start() })
  }

  configure(enable: boolean): void {
    if (enable) this.state = { ...this.state, ...this.#standing, enable, updatedAt: new Date() }
    else this.#restart(false)
  }

  clear(): void {
    this.#restart(this.state.enable)
  }

  update(changes: Partial<S>): void {
    if (this.state.enable) this.state = { ...this.state, ...changes, updatedAt: new Date() }
  }

  /** The same for what stays true until it changes again. */
  stand(changes: Partial<S>): void {
    this.#standing = { ...this.#standing, ...changes }
    this.update(changes)
  }

  /** The newest comes first. */
  protected newest(events: readonly DebugEvent[], most: number, event: Omit<DebugEvent, 'time'>): DebugEvent[] {
    return [{ time: new Date(), ...event }, ...events].slice(0, most)
  }

  #restart(enable: boolean) {
    this.state = { updatedAt: new Date(), enable, ...this.start(), ...this.#standing }
  }
}
