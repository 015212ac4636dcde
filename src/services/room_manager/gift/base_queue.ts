import { StateObject } from '#/state/state_object'

export interface TaskItem<T> {
  readonly key: string
  readonly data: T
  /** Which of the queue's places it plays at. */
  readonly place: number
}

/** After a storm of gifts, so many more play. */
const MOST_WAITING = 30

/** Effects that play in turn: the user's own ones first, the others as they came. Its state is what plays now. */
export class BaseQueue<T> extends StateObject<readonly TaskItem<T>[]> {
  protected readonly places: number = 1
  #serial = 0
  #own: Omit<TaskItem<T>, 'place'>[] = []
  #others: Omit<TaskItem<T>, 'place'>[] = []

  build(): readonly TaskItem<T>[] {
    this.#dropWaiting()
    return []
  }

  /** While it isn't, what plays may end and nothing else begins. */
  protected get isOn(): boolean {
    return true
  }

  /** Leaves out what has the same key as another that plays or waits. */
  addTask(data: T, { isSelf = false, key = `${++this.#serial}` } = {}): void {
    if ([...this.state, ...this.#own, ...this.#others].some((task) => task.key === key)) return
    const line = isSelf ? this.#own : this.#others
    line.push({ key, data })
    this.#playNext(this.state)
    if (line.length > MOST_WAITING) line.shift()
  }

  /** It has ended, in whichever way. */
  removeTask({ key }: Pick<TaskItem<T>, 'key'>): void {
    this.#playNext(this.state.filter((task) => task.key !== key))
  }

  #dropWaiting() {
    this.#own = []
    this.#others = []
  }

  #playNext(playing: readonly TaskItem<T>[]) {
    if (!this.isOn) this.#dropWaiting()
    const begun: TaskItem<T>[] = []
    for (let place = 0; place < this.places; place++) {
      const next = !playing.some((task) => task.place === place) && (this.#own.shift() ?? this.#others.shift())
      if (next) begun.push({ ...next, place })
    }
    if (begun.length || playing !== this.state) this.state = [...playing, ...begun]
  }
}

/** Effects over a whole room. */
export abstract class RoomQueue<T> extends BaseQueue<T> {
  constructor(readonly roomId: string) {
    super()
  }
}
