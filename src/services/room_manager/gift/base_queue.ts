import { StateObject } from '#/state/state_object'

export interface TaskItem<T> {
  readonly key: string
  readonly data: T
  /** Index of the place where the effect plays. A queue with several places plays as many effects at once. */
  readonly place: number
}

/** Maximum number of waiting effects of one rank. If more arrive, the oldest ones are dropped. */
const MOST_WAITING = 30

/** Ranks of waiting effects. The lowest one plays first. */
const ranks = { next: 0, own: 1, other: 2 }
interface Waiting<T> extends Omit<TaskItem<T>, 'place'> {
  readonly rank: number
}

/**
 * Plays effects one after the other: the user's own ones first, then the others in order of arrival. Its state holds
 * the effects that are playing now.
 */
export class BaseQueue<T> extends StateObject<readonly TaskItem<T>[]> {
  protected readonly places: number = 1
  #serial = 0
  /** Waiting effects, sorted: the first one plays next. */
  #waiting: readonly Waiting<T>[] = []

  build(): readonly TaskItem<T>[] {
    this.#waiting = []
    return []
  }

  /** Returns whether a waiting effect should still play. Otherwise it is dropped. */
  protected isWanted(_: T): boolean {
    return true
  }

  /** Adds an effect, unless one with the same key is playing or waiting. */
  addTask(data: T, { isSelf = false, key = `${++this.#serial}` } = {}): void {
    if ([...this.state, ...this.#waiting].some((task) => task.key === key)) return
    this.#add({ key, data, rank: isSelf ? ranks.own : ranks.other })
  }

  /**
   * Adds an effect that plays before all waiting ones. If one of those has caused it, such as the gift that has
   * launched a rocket, that one plays first.
   */
  addNext(data: T, isCause: (waiting: T) => boolean = () => false): void {
    const cause = this.#waiting.findLast((task) => isCause(task.data))
    this.#waiting = this.#waiting.filter((task) => task !== cause)
    if (cause) this.#add({ ...cause, rank: ranks.next })
    this.#add({ key: `${++this.#serial}`, data, rank: ranks.next })
  }

  #add(task: Waiting<T>) {
    this.#waiting = [...this.#waiting, task].sort((a, b) => a.rank - b.rank)
    this.#playNext(this.state)
    const equals = this.#waiting.filter(({ rank }) => rank === task.rank)
    if (equals.length > MOST_WAITING) this.#waiting = this.#waiting.filter((task) => task !== equals[0])
  }

  /** Removes an effect that has ended or failed, and starts the next one. */
  removeTask({ key }: Pick<TaskItem<T>, 'key'>): void {
    this.#playNext(this.state.filter((task) => task.key !== key))
  }

  #playNext(playing: readonly TaskItem<T>[]) {
    const waiting = this.#waiting.filter(({ data }) => this.isWanted(data))
    const begun: TaskItem<T>[] = []
    for (let place = 0; place < this.places; place++) {
      const isFree = !playing.some((task) => task.place === place)
      const next = isFree && waiting.shift()
      if (next) begun.push({ key: next.key, data: next.data, place })
    }
    this.#waiting = waiting
    if (begun.length || playing !== this.state) this.state = [...playing, ...begun]
  }
}

/** A queue of effects that belongs to one room. */
export abstract class RoomQueue<T> extends BaseQueue<T> {
  constructor(readonly roomId: string) {
    super()
  }
}
