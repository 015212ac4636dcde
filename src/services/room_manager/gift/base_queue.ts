import { StateObject } from '#/state/state_object'

export interface TaskItem<T> {
  readonly key: string
  readonly data: T
  /**
   * Number of the slot in which the effect plays, from 0. Each slot plays one effect at a time. Most queues have only
   * one.
   */
  readonly place: number
}

/** Maximum number of waiting effects of the same rank. If more arrive, the oldest one is dropped. */
const MOST_WAITING = 30

/**
 * Ranks of waiting effects; the lowest one plays first. `next` is for `addNext`, `own` for effects of the signed-in
 * user.
 */
const ranks = { next: 0, own: 1, other: 2 }
interface Waiting<T> extends Omit<TaskItem<T>, 'place'> {
  readonly rank: number
}

/**
 * A queue of effects, such as animations of gifts. Its state holds those that are playing now. The user's own effects
 * play before those of others; otherwise, they play in order of arrival.
 */
export class BaseQueue<T> extends StateObject<readonly TaskItem<T>[]> {
  protected readonly places: number = 1
  #serial = 0
  /** Waiting effects, in the order in which they will play. */
  #waiting: readonly Waiting<T>[] = []

  build(): readonly TaskItem<T>[] {
    this.#waiting = []
    return []
  }

  /**
   * Called for each waiting effect before the next one plays. Return false to drop it, for example if the user has
   * switched such effects off.
   */
  protected isWanted(_: T): boolean {
    return true
  }

  /**
   * Adds an effect, unless one with the same key is playing or waiting. Set `isSelf` if the signed-in user has caused
   * it: it plays before those of others.
   */
  addTask(data: T, { isSelf = false, key = `${++this.#serial}` } = {}): void {
    if ([...this.state, ...this.#waiting].some((task) => task.key === key)) return
    this.#add({ key, data, rank: isSelf ? ranks.own : ranks.other })
  }

  /**
   * Adds an effect that plays before those from `addTask`. If `isCause` finds the waiting effect that has caused it,
   * such as the gift that has launched a rocket, that one plays directly before it.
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
