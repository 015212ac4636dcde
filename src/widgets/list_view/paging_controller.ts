import { countInReply } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'

/** Page with the total number of items, or with a flag for whether there are more. */
interface CountedPage<T> {
  readonly list?: readonly T[] | null
  readonly total?: number | null
  readonly hasMore?: boolean | null
}
export type Page<T> = readonly T[] | CountedPage<T>

/** The loaded items of a list, and what is known about its next page. */
export interface Pages<T> {
  readonly items: readonly T[]
  /** Number of the next page; undefined after the last one. */
  readonly next?: number | undefined
  /** Request for the next page while it is in flight. */
  readonly loading?: Promise<Page<T>> | undefined
  readonly hasFailed?: boolean
}

/** List that loads page by page. Subclasses define how a page is requested. */
export abstract class PagingController<T> extends AsyncStateObject<Pages<T>> {
  /** Number of items on a full page. A page with fewer is the last one, unless the server says how many there are. */
  protected readonly pageSize: number = 20

  /** Returns a unique id. An item that is loaded again is recognised by it, and updated in its old place. */
  abstract idOf(item: T): string | number
  /** Requests a page. The first one has the number 1. `before` is the last item of the page before it. */
  protected abstract load(page: number, before?: T): Promise<Page<T>>

  build(): Pages<T> | Promise<Pages<T>> {
    return this.load(1).then((page) => this.join([], 1, page))
  }

  get items(): readonly T[] {
    return this.value?.items ?? []
  }

  /**
   * Changes the items. If the list is being refreshed, the new items are changed in the same way. Duplicates are
   * removed.
   */
  edit(change: (items: readonly T[]) => readonly T[]): void {
    this.patch((pages) => ({ ...pages, items: this.#once(change(pages.items)) }))
  }

  /**
   * Removes an item that the server has removed from the list, too. The later items have moved up there, so the last
   * page that was loaded may have to be loaded again.
   */
  drop(id: string | number): void {
    this.patch((pages) => {
      const items = pages.items.filter((item) => this.idOf(item) !== id)
      if (items.length === pages.items.length) return pages
      // This discards a page that is still loading, since it could skip an item that has moved up.
      return { items, next: pages.next && Math.floor(items.length / this.pageSize) + 1 }
    })
  }

  /**
   * Loads the list again from the first page. The old items stay until then. Never rejects: an error is in the state.
   */
  async refresh(): Promise<void> {
    await this.fetchLatest().catch(() => {})
  }

  /** Loads the next page, unless there is none or it is loading already. */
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
    // A refresh or a removed item has made this page obsolete.
    if (now.value?.loading !== loading) return
    this.state = {
      ...now,
      value: page
        ? this.join(now.value.items, value.next, page)
        : { ...now.value, loading: undefined, hasFailed: true },
    }
  }

  /** Appends a page to the items before it. */
  protected join(before: readonly T[], number: number, page: Page<T>): Pages<T> {
    const { list, total, hasMore }: CountedPage<T> =
      'length' in page ? { list: page, hasMore: countInReply(page) >= this.pageSize } : page
    const items = this.#once([...before, ...(list ?? [])])
    // When asked for a page after the last one, some servers send an earlier page again.
    const isBehind = items.length === before.length && number > items.length / this.pageSize + 1
    const isLast = !list?.length || hasMore === false || (!!total && items.length >= total) || isBehind
    return { items, next: isLast ? undefined : number + 1 }
  }

  /** Removes duplicates. An item keeps its first place and its latest content. */
  #once(items: readonly T[]): readonly T[] {
    return [...new Map(items.map((item) => [this.idOf(item), item])).values()]
  }
}
