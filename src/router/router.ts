import type { ReactElement } from 'react'
import type { Closable } from '#/overlay/back_guard'
import { Notifier, runIsolated } from '#/state/notifier'
import type { Route } from './route'

export interface Page extends Closable {
  /**
   * React key of the frame around the page. `replace` passes it on to the new page, which then appears without a
   * transition.
   */
  readonly key: string
  /** Unique id. If the page is opened again and keeps its state, it also keeps the id. */
  readonly id: number
  readonly view: ReactElement
  /** Undefined for a page that was opened as a React element, and so has no location. */
  readonly route: Route | undefined
  /** True if `push`, `pushReplacement` or `replace` has opened the page, false if `go` has. */
  readonly pushed: boolean
  /** Resolves when the page closes, with the value given to `close`. */
  readonly closed: Promise<unknown>
  readonly close: (value?: unknown) => void
}

/**
 * The stack of open pages. The browser's address bar doesn't show their locations, since these contain phone numbers
 * and codes.
 */
export class Router extends Notifier<readonly Page[]> {
  private serial = 0

  /** `home` is the location that opens instead of one without a page. */
  constructor(
    private readonly routes: readonly Route[],
    private readonly home: string,
  ) {
    super([])
  }

  get pages(): readonly Page[] {
    return this.state
  }

  /** Path of the topmost page that `go` has opened. Pushed pages don't change it. */
  get fullPath(): string {
    return this.pages.findLast(({ pushed }) => !pushed)?.route?.path ?? ''
  }

  /** Last segment of the path of the topmost page that has a location. */
  get currentRoutePath(): string {
    return (
      this.pages
        .findLast(({ route }) => route)
        ?.route?.path.split('/')
        .at(-1) ?? ''
    )
  }

  /**
   * Shows a page on top of the pages of its parent paths, and closes all other pages. Pages that an earlier `go` has
   * opened keep their state. If a parameter is invalid, nothing changes.
   */
  go(location: string): void {
    const chain = this.read(location)
    if (chain.length) this.show(chain.map(({ route, view }) => this.page(view, route, false, route.path)))
    else if (!this.pages.length) this.go(this.home) // the application was opened with a wrong link
  }

  /**
   * Opens a page on top. Resolves when that page closes, with the value given to its `close`. If a parameter is
   * invalid, no page opens, and the promise never settles.
   */
  push<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages)
  }

  pushReplacement<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1))
  }

  /** Replaces the topmost page without a transition. If both pages show the same component, the state is kept. */
  replace<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1), this.pages.at(-1)?.key)
  }

  /** Closes the topmost page and returns true. Returns false if it is the only one above the blank root page. */
  pop(value?: unknown): boolean {
    if (this.pages.length < 3) return false
    this.pages.at(-1)?.close(value)
    return true
  }

  /**
   * Handles the back key: calls the page's `onBack` if set, otherwise closes the page. Returns false if the last page
   * has no `onBack`.
   */
  back(): boolean {
    const onBack = this.pages.at(-1)?.onBack
    if (!onBack) return this.pop()
    onBack()
    return true
  }

  private add<T>(to: string | ReactElement, below: readonly Page[], key?: string): Promise<T | undefined> {
    const last = typeof to === 'string' ? this.read(to).at(-1) : { view: to, route: undefined }
    if (!last) return new Promise(() => {})
    const page = this.page(last.view, last.route, true, key)
    this.show([...below, page])
    return page.closed as Promise<T | undefined>
  }

  /**
   * Returns the pages of a location, from the root down; for an unknown location, those of `home`. If a parameter is
   * invalid, reports it and returns none.
   */
  private read(location: string): { route: Route; view: ReactElement }[] {
    const [, path = '', query] = /^([^?#]*)\??([^#]*)/.exec(location) ?? []
    const wanted = path.replace(/(.)\/$/, '$1')
    const chain = this.routes.filter((route) => route.path === '/' || `${wanted}/`.startsWith(`${route.path}/`))
    if (wanted === '/' || !chain.some((route) => route.path === wanted)) return this.read(this.home)
    let found: { route: Route; view: ReactElement }[] = []
    runIsolated(() => {
      found = chain
        .sort((a, b) => a.path.length - b.path.length)
        .map((route) => ({ route, view: route.view(new URLSearchParams(query)) }))
    })
    return found
  }

  /**
   * Creates a page. If the open page with this `key` shows the same component, its state is kept and it only gets the
   * new parameters.
   */
  private page(view: ReactElement, route: Route | undefined, pushed: boolean, key?: string): Page {
    const old = this.pages.find((page) => page.key === key)
    if (old?.view.type === view.type && old.view.key === view.key) return { ...old, view, pushed }
    const id = ++this.serial
    let settle!: (value: unknown) => void
    const closed = new Promise((resolve) => (settle = resolve))
    const close = (value?: unknown) => {
      settle(value)
      const rest = this.pages.filter((page) => page.id !== id)
      if (rest.length < this.pages.length) this.show(rest)
    }
    return { key: key ?? `#${id}`, id, view, route, pushed, closed, close }
  }

  private show(pages: readonly Page[]): void {
    const before = this.pages
    this.state = pages
    for (const page of before) if (!pages.some(({ id }) => id === page.id)) page.close()
  }
}
