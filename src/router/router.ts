import type { ReactElement } from 'react'
import type { Closable } from '#/overlay/back_guard'
import { Notifier, runIsolated } from '#/state/notifier'
import type { Route } from './route'

export interface Page extends Closable {
  /** Its frame on the screen, which `replace` hands on. */
  readonly key: string
  /** Changes when the view starts anew. */
  readonly id: number
  readonly view: ReactElement
  /** None for a page without a location. */
  readonly route: Route | undefined
  /** Whether a push added it. The others are the chain of the last `go`. */
  readonly pushed: boolean
  /** Settles when the page has gone, with the value that it was closed with. */
  readonly closed: Promise<unknown>
  readonly close: (value?: unknown) => void
}

/** The stack of pages is its state. Locations stay in memory, since they carry phone numbers and codes. */
export class Router extends Notifier<readonly Page[]> {
  private serial = 0

  /** A location that names no page leads to `home`. */
  constructor(
    private readonly routes: readonly Route[],
    private readonly home: string,
  ) {
    super([])
  }

  get pages(): readonly Page[] {
    return this.state
  }

  /** The path that `go` led to, shortened by what has closed since. Pushed pages change nothing in it. */
  get fullPath(): string {
    return this.pages.findLast(({ pushed }) => !pushed)?.route?.path ?? ''
  }

  /** The last segment of the path of the page on the screen. */
  get currentRoutePath(): string {
    return (
      this.pages
        .findLast(({ route }) => route)
        ?.route?.path.split('/')
        .at(-1) ?? ''
    )
  }

  /** Opens a page on those above it in the tree of paths. What is open already keeps its state. */
  go(location: string): void {
    const chain = this.read(location)
    if (chain.length) this.show(chain.map(({ route, view }) => this.page(view, route, false, route.path)))
    else if (!this.pages.length) this.go(this.home) // the application was opened with a wrong link
  }

  /** Puts a page on top. The result comes when it closes, however it does. */
  push<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages)
  }

  pushReplacement<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1))
  }

  /** Like `pushReplacement`, but the new page counts as the old one: nothing slides. */
  replace<T>(to: string | ReactElement): Promise<T | undefined> {
    return this.add(to, this.pages.slice(0, -1), this.pages.at(-1)?.key)
  }

  /** Closes the page on top, unless only the blank one is beneath it. */
  pop(value?: unknown): boolean {
    if (this.pages.length < 3) return false
    this.pages.at(-1)?.close(value)
    return true
  }

  /** Handles the back key. False when there is nothing to go back to. */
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

  /** The chain of pages that a location names, from the root down. None when a parameter is wrong, which is reported. */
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

  /** A page. It goes on with the state of the one that has its frame, when its view is of the same kind. */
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
