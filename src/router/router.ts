import type { ReactElement } from 'react'
import type { Closable } from '#/overlay/back_guard'
import { Notifier, runIsolated } from '#/state/notifier'
import type { Route } from './route'

export interface Page extends Closable {
  /** React key of its frame on the screen. `replace` gives it to the new page. */
  readonly key: string
  /** Unique id. Changes when the view loses its state. */
  readonly id: number
  readonly view: ReactElement
  /** Undefined for a page without a location, which was opened as a React element. */
  readonly route: Route | undefined
  /** True if a push has added it. The other pages are from the last `go`. */
  readonly pushed: boolean
  /** Resolves when the page closes, with the value given to `close`. */
  readonly closed: Promise<unknown>
  readonly close: (value?: unknown) => void
}

/** The stack of open pages. Their locations aren't shown in the browser, since they contain phone numbers and codes. */
export class Router extends Notifier<readonly Page[]> {
  private serial = 0

  /** A location without a page opens `home`. */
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
   * Opens a page, with the pages of its parent paths below it. Pages among them that are open already keep their state.
   */
  go(location: string): void {
    const chain = this.read(location)
    if (chain.length) this.show(chain.map(({ route, view }) => this.page(view, route, false, route.path)))
    else if (!this.pages.length) this.go(this.home) // the application was opened with a wrong link
  }

  /** Opens a page on top. Resolves when that page closes, with its result. */
  push<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages)
  }

  pushReplacement<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1))
  }

  /** Like `pushReplacement`, but the new page appears in the frame of the old one, without a transition. */
  replace<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1), this.pages.at(-1)?.key)
  }

  /** Closes the topmost page, unless it is the last one above the blank root page. */
  pop(value?: unknown): boolean {
    if (this.pages.length < 3) return false
    this.pages.at(-1)?.close(value)
    return true
  }

  /** Handles the back key. Returns false if there is no page to close. */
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

  /** Returns the pages of a location, from the root down. If a parameter is invalid, reports it and returns none. */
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

  /** Creates a page. If an open page has this frame and the same kind of view, the new page takes over its state. */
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
