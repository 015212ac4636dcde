import { Notifier } from '../../../../../state/notifier'

/** What plays at one place, one after the other: the first of them now. */
export class EffectQueue<T> extends Notifier<readonly T[]> {
  constructor() {
    super([])
  }

  add(effect: T): void {
    this.state = [...this.state, effect]
  }

  remove(effect: T): void {
    this.state = this.state.filter((other) => other !== effect)
  }

  clear(): void {
    this.state = []
  }
}
