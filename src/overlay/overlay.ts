import type { ReactNode } from 'react'
import { Notifier } from '#/state/notifier'
import type { Closable } from './back_guard'

export type Alignment = 'center' | 'top' | 'top-start' | 'top-end' | 'bottom' | 'bottom-start' | 'bottom-end'

/** An option that is missing or undefined has its default. */
export type OverlayOptions = Loose<{
  tag: string
  /**
   * Default "center". With a `target`, the values that begin with "top" place the dialog above it, all others below it.
   */
  alignment: Alignment
  /** The element above or below which a popup appears. If it is null or no longer in the document, nothing opens. */
  target: Element | null
  /** Colour of the layer behind the dialog. Default black at 46 %, or none with a `target`. */
  maskColor: string
  /** Whether a tap beside the content closes the dialog. Default true. */
  clickMaskDismiss: boolean
  /**
   * Whether the back key closes the dialog. If false, the key does nothing while the dialog is on top. Default true.
   */
  backDismiss: boolean
  /**
   * True if neither the back key nor a tap beside the content closes the dialog. `dismiss` closes it only with `force`.
   */
  permanent: boolean
  /** If a dialog with the same `tag` is open, this one replaces it. */
  keepSingle: boolean
  /** Taps beside the content reach the page. There is no coloured layer behind the dialog. */
  touchThrough: boolean
  /**
   * Stays visible on every page until it is closed. Any other dialog is hidden while a page covers the one it was
   * opened on, and closes together with that page.
   */
  anyPage: boolean
  /** Default: the dialog grows in the centre, slides in from the top or bottom, or fades in if it has a `target`. */
  animation: 'fade' | 'none'
  /** Name for screen readers. Default: the first heading in the content. */
  label: string
  /**
   * Called after closing. `byUser` is true after a tap beside the content, the back key, or the `close` given to the
   * content. It is false if the code or a page change has closed the dialog.
   */
  onDismiss: (byUser: boolean) => void
}>
type Loose<T> = { readonly [K in keyof T]?: T[K] | undefined }

export type Close<T> = (value?: T) => void
/** Resolves when the dialog closes: with the value given to `close`, or undefined if it was closed in another way. */
export type OpenDialog<T> = Promise<T | undefined> & { readonly close: Close<T> }

export interface Dialog extends OverlayOptions, Closable {
  readonly id: number
  /**
   * React key of the frame around the dialog. A dialog that replaces another one (`keepSingle`) gets the same key, so
   * it appears without an animation.
   */
  readonly key: number
  readonly page: unknown
  readonly content: ReactNode
  end(value?: unknown, byUser?: boolean): void
}

interface ToastOptions {
  alignment: 'center' | 'top' | 'bottom'
  displayTime: number
  /**
   * Identifies the toast: a new one replaces an open one with the same `message`. Default: the content. Pass the text
   * if the content is an element.
   */
  message: unknown
}

export interface Toast extends Omit<ToastOptions, 'displayTime'> {
  readonly key: number
  readonly content: ReactNode
}

/**
 * Kinds of tasks with a loading view. After 5 seconds, the user can cancel a query, or let an action continue in the
 * background. A mandatory task has no such button.
 */
type LoadingKind = 'query' | 'action' | 'mandatory'
/** Milliseconds that a task must have run before the back key may close its loading view. */
const CANCELLABLE_AFTER = 5000
/**
 * Thrown if the user has stopped waiting for a task, or has signed out. Not reported as an error if nobody catches it.
 */
export class CancelledError extends Error {
  override name = 'CancelledError'
}

interface Loading {
  readonly message: string | undefined
  readonly since: number
  /** Stops waiting for the task. A button for it appears after 5 seconds. Undefined if the user must wait. */
  readonly cancel?: (() => void) | undefined
  readonly isAction: boolean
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

  /**
   * Opens a dialog. `content` can be a function: it gets `close`, so that a button in the content can close the dialog.
   */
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

  /**
   * Closes the newest dialog with the tag. Without a tag: the loading view if shown (its task continues), otherwise the
   * topmost dialog. A permanent dialog is skipped unless `force` is true.
   */
  dismiss(tag?: string, { force = false } = {}): void {
    if (tag === undefined && this.state.loading) this.setTasks([])
    else this.open(tag, force).at(-1)?.end()
  }

  dismissAll({ force = false } = {}): void {
    for (const dialog of this.open(undefined, force)) dialog.end()
  }

  /**
   * True if a dialog with the tag is open, even if a page covers it. Without a tag: true if there is a loading view, or
   * a visible dialog other than a notice.
   */
  isShowing(tag?: string): boolean {
    return (tag === undefined && this.state.loading !== null) || this.open(tag, true).length > 0
  }

  /**
   * Shows the loading view until `task` settles, and returns its result. If several tasks run, the view stays until the
   * last one ends. If the user stops waiting, this rejects with a `CancelledError`, but the task itself continues.
   * Views should call `ask` or `act`, which use this and handle errors.
   */
  async loadingWhile<T>(task: Promise<T>, message?: string, kind: LoadingKind = 'query'): Promise<T> {
    let giveUp!: () => void
    const givenUp = new Promise<never>((_, reject) => {
      giveUp = () => reject(new CancelledError())
    })
    const way = kind === 'mandatory' ? undefined : giveUp
    const loading: Loading = { message, since: Date.now(), cancel: way, isAction: kind === 'action' }
    this.setTasks([...this.tasks, loading])
    try {
      return await Promise.race([task, givenUp])
    } finally {
      this.setTasks(this.tasks.filter((other) => other !== loading))
    }
  }

  /** Sets the tasks of `loadingWhile`. The loading view shows the newest one. */
  private setTasks(tasks: readonly Loading[]): void {
    this.tasks = tasks
    this.update({ loading: tasks.at(-1) ?? null })
  }

  toast(
    content: ReactNode,
    { alignment = 'bottom', displayTime = 2000, message = content }: Loose<ToastOptions> = {},
  ): void {
    const toast = { key: ++this.serial, content, message, alignment }
    this.update({ toasts: [...this.state.toasts.filter((other) => other.message !== message), toast] })
    setTimeout(() => this.update({ toasts: this.state.toasts.filter((other) => other !== toast) }), displayTime)
  }

  /**
   * Handles the back key for the loading view or the topmost dialog. Returns false if neither is open: then the page
   * must handle the key.
   */
  back(): boolean {
    if (this.state.loading) {
      const { since, cancel } = this.state.loading
      if (Date.now() - since > CANCELLABLE_AFTER) cancel?.()
      return true
    }
    const top = this.open(undefined, true).at(-1)
    if (top?.onBack) top.onBack()
    else if (top) this.dismissByUser(top, 'backDismiss')
    return top !== undefined
  }

  /** Closes a dialog after the back key or a tap beside its content, unless its options forbid that. */
  dismissByUser(dialog: Dialog, way: 'backDismiss' | 'clickMaskDismiss'): void {
    if (dialog[way] !== false && !dialog.permanent) dialog.end(undefined, true)
  }

  /**
   * Sets the ids of the open pages, the topmost last. A dialog is hidden while its page is covered, and closes with it.
   */
  setPages(pages: readonly unknown[]): void {
    this.update({ page: pages.at(-1) })
    for (const dialog of this.state.dialogs) if (dialog.page !== undefined && !pages.includes(dialog.page)) dialog.end()
  }

  /**
   * Returns the open dialogs with the tag. Without a tag: those on the topmost page, without notices. Permanent dialogs
   * are included only if `force` is true.
   */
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
