import { Notifier } from '#/state/notifier'

export class ListNotifier<T> extends Notifier<readonly T[]> {
  constructor() {
    super([])
  }

  add(item: T): void {
    this.state = [...this.state, item]
  }

  remove(item: T): void {
    this.state = this.state.filter((other) => other !== item)
  }

  clear(): void {
    if (this.state.length) this.state = []
  }
}
