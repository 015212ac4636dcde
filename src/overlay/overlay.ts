import type { ReactNode } from 'react'
import { Notifier } from '#/state/notifier'
import type { Closable } from './back_guard'

export type Alignment = 'center' | 'top' | 'top-start' | 'top-end' | 'bottom' | 'bottom-start' | 'bottom-end'

/** An option that is missing or undefined has its default. */
export type OverlayOptions = Loose<{
  tag: string
  /** Default center. A dialog with a `target` is placed above it for the top values, otherwise below it. */
  alignment: Alignment
  /** The element that a popup belongs to. If it is no longer in the page, the popup isn't shown. */
  target: Element | null
  /** Colour behind the dialog. Default black at 46 %, or none with a `target`. */
  maskColor: string
  /** Whether a tap beside the content closes the dialog. Default true. */
  clickMaskDismiss: boolean
  /**
   * Whether the back key closes the dialog. If false, the key does nothing while the dialog is on top. Default true.
   */
  backDismiss: boolean
  /** The user can't close it. `dismiss` needs `force`. */
  permanent: boolean
  /** Replaces an open dialog with the same tag. */
  keepSingle: boolean
  /** Taps beside the content reach the page. */
  touchThrough: boolean
  /** Stays open on every page. Other dialogs belong to the page on which they were opened. */
  anyPage: boolean
  /** Default depends on the alignment. */
  animation: 'fade' | 'none'
  /** The name that a screen reader says. Default the heading in the content. */
  label: string
  /** Called after closing. `byUser`: by a tap beside the content, the back key, or the `close` given to the content. */
  onDismiss: (byUser: boolean) => void
}>
type Loose<T> = { readonly [K in keyof T]?: T[K] | undefined }

export type Close<T> = (value?: T) => void
/** Resolves when the dialog closes, with the value given to `close`. */
export type OpenDialog<T> = Promise<T | undefined> & { readonly close: Close<T> }

export interface Dialog extends OverlayOptions, Closable {
  readonly id: number
  /** React key of the frame around it. A dialog that replaces another one also takes over its frame. */
  readonly key: number
  readonly page: unknown
  readonly content: ReactNode
  end(value?: unknown, byUser?: boolean): void
}

interface ToastOptions {
  alignment: 'center' | 'top' | 'bottom'
  displayTime: number
  /** The toast's text, if `content` is an element. A new toast replaces one with the same text. */
  message: unknown
}

export interface Toast extends Omit<ToastOptions, 'displayTime'> {
  readonly key: number
  readonly content: ReactNode
}

/**
 * Kinds of tasks that a loading view waits for. If one takes long, the user may cancel a query, or leave an action to
 * the background. They must wait for a mandatory task.
 */
type LoadingKind = 'query' | 'action' | 'mandatory'
/** Milliseconds after which the user may stop waiting for a task. */
const CANCELLABLE_AFTER = 5000
/** The user has stopped waiting for this task, or has signed out. It is ignored if nobody catches it. */
export class CancelledError extends Error {
  override name = 'CancelledError'
}

interface Loading {
  readonly message: string | undefined
  readonly since?: number
  /** Stops waiting. Offered to the user if the task takes long. */
  readonly cancel?: (() => void) | undefined
  readonly isAction?: boolean
}

interface State {
  readonly dialogs: readonly Dialog[]
  readonly toasts: readonly Toast[]
  readonly loading: Loading | null
  /** Id of the page on top. */
  readonly page: unknown
}

/** True while another page covers the one that the dialog belongs to. */
export const isHidden = (dialog: Dialog, page: unknown) => dialog.page !== undefined && dialog.page !== page

/** True for a notice, like a banner: it floats over the page, but below all dialogs, and the user can't close it. */
const isNotice = ({ touchThrough, clickMaskDismiss, backDismiss }: OverlayOptions) =>
  touchThrough && clickMaskDismiss === false && backDismiss === false

/** Everything above the pages: dialogs, sheets, popups, notices, toasts, and the loading view. */
export class Overlay extends Notifier<State> {
  private serial = 0
  private tasks: readonly Loading[] = []

  constructor() {
    super({ dialogs: [], toasts: [], loading: null, page: undefined })
  }

  /** Opens a dialog. If the content must be able to close it, pass a function: it gets `close`. */
  show<T = void>(content: ReactNode | ((close: Close<T>) => ReactNode), options: OverlayOptions = {}): OpenDialog<T> {
    const { tag, target, keepSingle, anyPage, onDismiss } = options
    const id = ++this.serial
    let settle!: Close<T>
    const closed = new Promise<T | undefined>((resolve) => (settle = resolve))
    const end = (value?: T, byUser = false) => {
      const dialogs = this.state.dialogs.filter((dialog) => dialog.id !== id)
      if (dialogs.length === this.state.dialogs.length) return
      this.update({ dialogs })
      settle(value)
      onDismiss?.(byUser)
    }
    if (target === undefined || target?.isConnected) {
      const former = keepSingle && tag ? this.open(tag, true).at(-1) : undefined
      former?.end()
      const dialog: Dialog = {
        ...options,
        id,
        key: former?.key ?? id,
        page: anyPage ? undefined : this.state.page,
        content: typeof content === 'function' ? content((value) => end(value, true)) : content,
        end,
      }
      const place = isNotice(dialog) ? this.state.dialogs.filter(isNotice).length : this.state.dialogs.length
      this.update({ dialogs: this.state.dialogs.toSpliced(place, 0, dialog) })
    } else settle()
    return Object.assign(closed, { close: (value?: T) => end(value) })
  }

  /** Closes the newest dialog with the tag. Without a tag: the loading view if shown, otherwise the topmost dialog. */
  dismiss(tag?: string, { force = false } = {}): void {
    if (tag === undefined && this.state.loading) {
      this.tasks = []
      this.hideLoading()
    } else this.open(tag, force).at(-1)?.end()
  }

  dismissAll({ force = false } = {}): void {
    for (const dialog of this.open(undefined, force)) dialog.end()
  }

  /** True if a dialog with the tag is open. Without a tag: true if the back key wouldn't reach the page. */
  isShowing(tag?: string): boolean {
    return (tag === undefined && this.state.loading !== null) || this.open(tag, true).length > 0
  }

  showLoading(message?: string): void {
    this.update({ loading: { message } })
  }

  /** Closes the view of `showLoading`. While a task of `loadingWhile` runs, its loading view stays. */
  hideLoading(): void {
    this.update({ loading: this.tasks.at(-1) ?? null })
  }

  /**
   * Shows the loading view until `task` settles, and returns its result. If several tasks run, the view stays until the
   * last one ends. If the user stops waiting, this rejects with a `CancelledError`, but the task itself continues.
   * Views should call `ask` or `act`, which use this.
   */
  async loadingWhile<T>(task: Promise<T>, message?: string, kind: LoadingKind = 'query'): Promise<T> {
    let giveUp!: () => void
    const givenUp = new Promise<never>((_, reject) => {
      giveUp = () => reject(new CancelledError())
    })
    const way = kind === 'mandatory' ? undefined : giveUp
    const loading: Loading = { message, since: Date.now(), cancel: way, isAction: kind === 'action' }
    this.tasks = [...this.tasks, loading]
    this.update({ loading })
    try {
      return await Promise.race([task, givenUp])
    } finally {
      if (this.tasks.includes(loading)) {
        this.tasks = this.tasks.filter((other) => other !== loading)
        this.update({ loading: this.tasks.at(-1) ?? null })
      }
    }
  }

  toast(
    content: ReactNode,
    { alignment = 'bottom', displayTime = 2000, message = content }: Loose<ToastOptions> = {},
  ): void {
    const toast = { key: ++this.serial, content, message, alignment }
    this.update({ toasts: [...this.state.toasts.filter((other) => other.message !== message), toast] })
    setTimeout(() => this.update({ toasts: this.state.toasts.filter((other) => other !== toast) }), displayTime)
  }

  /** Handles the back key. Returns false if nothing is open here: then the key is for the page. */
  back(): boolean {
    if (this.state.loading) {
      const { since = Date.now(), cancel } = this.state.loading
      if (Date.now() - since > CANCELLABLE_AFTER) cancel?.()
      return true
    }
    const top = this.open(undefined, true).at(-1)
    if (top?.onBack) top.onBack()
    else if (top) this.dismissByUser(top, 'backDismiss')
    return top !== undefined
  }

  /** Closes a dialog for the user, unless its options forbid this way. */
  dismissByUser(dialog: Dialog, way: 'backDismiss' | 'clickMaskDismiss'): void {
    if (dialog[way] !== false && !dialog.permanent) dialog.end(undefined, true)
  }

  /**
   * Sets the open pages, the topmost last. A dialog is hidden while its page is covered, and closes together with it.
   */
  setPages(pages: readonly unknown[]): void {
    this.update({ page: pages.at(-1) })
    for (const dialog of this.state.dialogs) if (dialog.page !== undefined && !pages.includes(dialog.page)) dialog.end()
  }

  /** Returns the open dialogs with the tag. Without a tag: those of the page on top, without notices. */
  private open(tag: string | undefined, force: boolean): Dialog[] {
    return this.state.dialogs.filter((dialog) => {
      if (dialog.permanent && !force) return false
      if (tag !== undefined) return dialog.tag === tag
      return !isNotice(dialog) && !isHidden(dialog, this.state.page)
    })
  }

  private update(changes: Partial<State>): void {
    this.state = { ...this.state, ...changes }
  }
}

export const overlay = new Overlay()
