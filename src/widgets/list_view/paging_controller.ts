import { countInReply } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'

/** Page with the total number of items on the server, or with a flag that says whether there are more pages. */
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
  /** Number of items on a full page. If the server sends only a list, a shorter one counts as the last page. */
  protected readonly pageSize: number = 20

  /**
   * Returns the unique id of an item. If an item is loaded twice, the newer version replaces the older one in its
   * place.
   */
  abstract idOf(item: T): string | number
  /**
   * Requests a page, counted from 1. `before` is the last item that has been loaded; it is undefined for the first
   * page.
   */
  protected abstract load(page: number, before?: T): Promise<Page<T>>

  build(): Pages<T> | Promise<Pages<T>> {
    return this.load(1).then((page) => this.join([], 1, page))
  }

  get items(): readonly T[] {
    return this.value?.items ?? []
  }

  /**
   * Changes the items, and removes duplicates. If the list is being refreshed, `change` is also applied to the new
   * items.
   */
  edit(change: (items: readonly T[]) => readonly T[]): void {
    this.patch((pages) => ({ ...pages, items: this.#once(change(pages.items)) }))
  }

  /**
   * Removes an item that the server has already removed. There, the later items have moved up, so the last page may be
   * requested again, as the next one would skip an item.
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
   * Loads the list again from the first page. The old items stay until the response arrives, and also after a failure.
   * Never rejects: an error is in the state.
   */
  async refresh(): Promise<void> {
    await this.fetchLatest().catch(() => {})
  }

  /**
   * Loads the next page. Does nothing if there is none, or while the list is loading. Never rejects: after a failure,
   * `hasFailed` is true.
   */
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

  /** Returns the state of the list after a page has been added to the items before it. */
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
