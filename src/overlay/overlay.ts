import type { ReactNode } from 'react'
import { Notifier } from '#/state/notifier'
import type { Closable } from './back_guard'

export type Alignment = 'center' | 'top' | 'top-start' | 'top-end' | 'bottom' | 'bottom-start' | 'bottom-end'

/** Whatever is left out or undefined keeps its default. */
export type OverlayOptions = Loose<{
  tag: string
  /** Default center. At a `target`: above it for the top ones, else below. */
  alignment: Alignment
  /** The element that a popup stands at. When it is gone, nothing shows. */
  target: Element | null
  /** Default black at 46 %, at a `target` none. */
  maskColor: string
  /** Default true. */
  clickMaskDismiss: boolean
  /** Default true. When false, the back key does nothing while the dialog is on top. */
  backDismiss: boolean
  /** Ends only by force or by its own `close`. */
  permanent: boolean
  /** Takes the place of an open dialog with the same tag. */
  keepSingle: boolean
  /** Touches beside the content go on to the page. */
  touchThrough: boolean
  /** Belongs to no page: stays wherever the user goes. */
  anyPage: boolean
  /** Default by alignment. */
  animation: 'fade' | 'none'
  /** What a screen reader calls it. Default its heading. */
  label: string
  /** The user closes a dialog by its mask, the back key or the `close` that its content is given. */
  onDismiss: (byUser: boolean) => void
}>
type Loose<T> = { readonly [K in keyof T]?: T[K] | undefined }

export type Close<T> = (value?: T) => void
/** Settles when the dialog closes, with the value given to `close`. */
export type OpenDialog<T> = Promise<T | undefined> & { readonly close: Close<T> }

export interface Dialog extends OverlayOptions, Closable {
  readonly id: number
  /** Its frame on the screen, handed on to a dialog that takes its place. */
  readonly key: number
  readonly page: unknown
  readonly content: ReactNode
  end(value?: unknown, byUser?: boolean): void
}

interface ToastOptions {
  alignment: 'center' | 'top' | 'bottom'
  displayTime: number
  /** What it tells, by default its content. A new toast takes the place of one that tells the same. */
  message: unknown
}

export interface Toast extends Omit<ToastOptions, 'displayTime'> {
  readonly key: number
  readonly content: ReactNode
}

/** Who turns away from a question cancels it; a deed he only leaves alone; and what ends his login he waits for. */
type LoadingKind = 'query' | 'action' | 'mandatory'
/** Milliseconds after which nobody has to go on waiting. */
const CANCELLABLE_AFTER = 5000
/** The user no longer waits for what he had asked for, or has signed out. Nobody has to catch it. */
export class CancelledError extends Error {
  override name = 'CancelledError'
}

interface Loading {
  readonly message: string | undefined
  readonly since?: number
  /** Offered to whoever has waited for long. */
  readonly cancel?: (() => void) | undefined
  readonly isAction?: boolean
}

interface State {
  readonly dialogs: readonly Dialog[]
  readonly toasts: readonly Toast[]
  readonly loading: Loading | null
  /** The page on the screen. */
  readonly page: unknown
}

/** Whether another page covers the one that the dialog belongs to. */
export const isHidden = (dialog: Dialog, page: unknown) => dialog.page !== undefined && dialog.page !== page

/** A notice flies over the pages, beneath all that the user has opened. */
const isNotice = ({ touchThrough, clickMaskDismiss, backDismiss }: OverlayOptions) =>
  touchThrough && clickMaskDismiss === false && backDismiss === false

/** All that stands above the pages: dialogs, sheets, popups, notices, toasts and the one loading view. */
export class Overlay extends Notifier<State> {
  private serial = 0
  private tasks: readonly Loading[] = []

  constructor() {
    super({ dialogs: [], toasts: [], loading: null, page: undefined })
  }

  /** Opens a dialog. Content that closes it is a function, and gets `close`. */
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

  /** Closes the newest dialog with the tag. Without one: the loading view when it shows, else the topmost dialog. */
  dismiss(tag?: string, { force = false } = {}): void {
    if (tag === undefined && this.state.loading) {
      this.tasks = []
      this.hideLoading()
    } else this.open(tag, force).at(-1)?.end()
  }

  dismissAll({ force = false } = {}): void {
    for (const dialog of this.open(undefined, force)) dialog.end()
  }

  /** Without a tag: whether anything is there that the back key would meet before the page. */
  isShowing(tag?: string): boolean {
    return (tag === undefined && this.state.loading !== null) || this.open(tag, true).length > 0
  }

  showLoading(message?: string): void {
    this.update({ loading: { message } })
  }

  /** Ends what `showLoading` began. The view of a running task stays. */
  hideLoading(): void {
    this.update({ loading: this.tasks.at(-1) ?? null })
  }

  /**
   * Shows the loading view until `task` ends, however it does. When several run, the last to end closes it. The user may
   * give up after a while: then this fails. Views call `ask` and `act`, which stand upon it.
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

  /** Takes a press of the back key. False when nothing is here for it. */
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

  /** The user turns away from a dialog, if it may be left that way. */
  dismissByUser(dialog: Dialog, way: 'backDismiss' | 'clickMaskDismiss'): void {
    if (dialog[way] !== false && !dialog.permanent) dialog.end(undefined, true)
  }

  /** Tells the open pages, the one on the screen last. A dialog hides while its page is covered, and ends with it. */
  setPages(pages: readonly unknown[]): void {
    this.update({ page: pages.at(-1) })
    for (const dialog of this.state.dialogs) if (dialog.page !== undefined && !pages.includes(dialog.page)) dialog.end()
  }

  /** The open dialogs with the tag, or without one those in the user's way. A notice that flies over the page isn't. */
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
