import { countInReply } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'

/** A page that tells how much there is in all, or whether there is more. */
interface CountedPage<T> {
  readonly list?: readonly T[] | null
  readonly total?: number | null
  readonly hasMore?: boolean | null
}
export type Page<T> = readonly T[] | CountedPage<T>

/** What a list has so far. */
export interface Pages<T> {
  readonly items: readonly T[]
  /** The number of the next page; none after the last. */
  readonly next?: number | undefined
  /** The next page, on its way. */
  readonly loading?: Promise<Page<T>> | undefined
  readonly hasFailed?: boolean
}

/** A list that comes page by page. */
export abstract class PagingController<T> extends AsyncStateObject<Pages<T>> {
  /** A shorter page is the last one, unless the server tells. */
  protected readonly pageSize: number = 20

  /** What tells the items apart. One that comes again stays in its place, in its new form. */
  abstract idOf(item: T): string | number
  /** Asks for a page. The first has the number 1, and no item before it. */
  protected abstract load(page: number, before?: T): Promise<Page<T>>

  build(): Pages<T> | Promise<Pages<T>> {
    return this.load(1).then((page) => this.join([], 1, page))
  }

  get items(): readonly T[] {
    return this.value?.items ?? []
  }

  /** Changes the items, also those on their way. Those may hold an added one already: it stands there once. */
  edit(change: (items: readonly T[]) => readonly T[]): void {
    this.patch((pages) => ({ ...pages, items: this.#once(change(pages.items)) }))
  }

  /** Takes out an item that has left the list on the server too. Those after it have moved up, into the last page again. */
  drop(id: string | number): void {
    this.patch((pages) => {
      const items = pages.items.filter((item) => this.idOf(item) !== id)
      if (items.length === pages.items.length) return pages
      // Forgets a page that is on its way, since that may begin after a gap.
      return { items, next: pages.next && Math.floor(items.length / this.pageSize) + 1 }
    })
  }

  /** Loads the first page again. What is there stays until then. Never fails: the state tells of an error. */
  async refresh(): Promise<void> {
    await this.fetchLatest().catch(() => {})
  }

  /** Loads the next page, unless there is none or it is on its way. */
  async more(): Promise<void> {
    const { isLoading, value } = this.state
    if (isLoading || !value?.next || value.loading) return
    const loading = this.keepAliveDuring(this.load(value.next, value.items.at(-1)))
    this.state = { value: { ...value, loading, hasFailed: false } }
    const page = await loading.catch((error) => {
      this.retryOnReconnect(error, () => void this.more())
      return null
    })
    const now = this.state
    // A refresh in between has forgotten about this page.
    if (now.value?.loading !== loading) return
    this.state = {
      ...now,
      value: page
        ? this.join(now.value.items, value.next, page)
        : { ...now.value, loading: undefined, hasFailed: true },
    }
  }

  /** Adds a page to those before it. */
  protected join(before: readonly T[], number: number, page: Page<T>): Pages<T> {
    const { list, total, hasMore }: CountedPage<T> =
      'length' in page ? { list: page, hasMore: countInReply(page) >= this.pageSize } : page
    const items = this.#once([...before, ...(list ?? [])])
    // Behind the last page, some servers give a former one again.
    const isBehind = items.length === before.length && number > items.length / this.pageSize + 1
    const isLast = !list?.length || hasMore === false || (!!total && items.length >= total) || isBehind
    return { items, next: isLast ? undefined : number + 1 }
  }

  /** Each item in its first place and its last form. */
  #once(items: readonly T[]): readonly T[] {
    return [...new Map(items.map((item) => [this.idOf(item), item])).values()]
  }
}
