import { StateObject } from '#/state/state_object'

export interface TaskItem<T> {
  readonly key: string
  readonly data: T
  /** Which of the queue's places it plays at. */
  readonly place: number
}

/** After a storm of gifts, so many more play. */
const MOST_WAITING = 30

/** Which tasks play first. */
const ranks = { next: 0, own: 1, other: 2 }
interface Waiting<T> extends Omit<TaskItem<T>, 'place'> {
  readonly rank: number
}

/** Effects that play in turn: the user's own ones first, the others as they came. Its state is what plays now. */
export class BaseQueue<T> extends StateObject<readonly TaskItem<T>[]> {
  protected readonly places: number = 1
  #serial = 0
  /** In the order in which they will play. */
  #waiting: readonly Waiting<T>[] = []

  build(): readonly TaskItem<T>[] {
    this.#waiting = []
    return []
  }

  /** Waiting effects that aren't wanted any more are dropped. */
  protected isWanted(_: T): boolean {
    return true
  }

  /** Leaves out what has the same key as another that plays or waits. */
  addTask(data: T, { isSelf = false, key = `${++this.#serial}` } = {}): void {
    if ([...this.state, ...this.#waiting].some((task) => task.key === key)) return
    this.#add({ key, data, rank: isSelf ? ranks.own : ranks.other })
  }

  /** Adds an effect that plays before all waiting ones, except for the last one that has caused it. */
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

  /** It has ended, in whichever way. */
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

/** Effects over a whole room. */
export abstract class RoomQueue<T> extends BaseQueue<T> {
  constructor(readonly roomId: string) {
    super()
  }
}
