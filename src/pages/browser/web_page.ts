import { envProvider } from '#/config/env'
import { opt, or, record, text } from '#/model/record'
import { shell } from '#/platform/shell'
import { Notifier, type Unsubscribe } from '#/state/notifier'
import { parseLink } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'

/** A message that a page has posted on one of its channels. */
export class PageMessage extends record('PageMessage', { channel: text, text: or(text, '') }) {}

/**
 * The URL and title of one of our pages, as reported by the page. When the user leaves the page, it sends its `id`
 * again.
 */
export class PageReport extends record('PageReport', { address: text, title: opt(text), id: opt(text) }) {}

/**
 * The loading state of a web page:
 * - `silent`: The page is shown, but has sent no message. It is a third-party page, or one that refuses to load in a
 *   frame.
 * - `moved`: Another page has loaded in a silent frame. Its URL is unknown.
 * - `changing`: One of our pages was left, and the next one hasn't reported yet.
 */
export type Condition = 'loading' | 'ready' | 'changing' | 'silent' | 'moved' | 'failed'

/** Functions that a page may define. The application calls them with strings. */
type PageFunction = 'vomoBridgeCallback' | 'HttpTool.NativeToJs' | 'rechargeSuccess' | 'appOnResume' | 'appOnPause'
/** Responds to the page that has sent a message. If the frame shows another origin by then, the response is dropped. */
export type Reply = (name: string, key: string, value: unknown) => void

const asText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

/** Returns the origin of a web address, or undefined for any other link. */
export function originOf(address: string): string | undefined {
  const url = parseLink(address)
  return url && /^https?:$/.test(url.protocol) ? url.origin : undefined
}

/** Whether pages of this origin may send commands to the application. */
export const maySendCommands = (origin: string | undefined): boolean =>
  origin !== undefined && envProvider().state.pageHosts.some((host) => originOf(host) === origin)

const timeouts = { load: 20_000, report: 3000, late: 300 }

/** Connects the application with a web page in a frame. All messages between them pass through here. */
export class WebPage extends Notifier<Condition> {
  #frame: HTMLIFrameElement | null = null
  /** Origin of the page that has sent the last message. Messages to the page are sent to this origin only. */
  #origin: string | undefined
  #timer = 0
  #deadline = Number.POSITIVE_INFINITY

  /** The latest message, with a function to respond to it. */
  readonly inbox = new Notifier<{ message: PageMessage; reply: Reply } | null>(null)

  readonly report: Notifier<PageReport>

  constructor(readonly address: string) {
    super(originOf(address) ? 'loading' : 'failed')
    this.report = new Notifier(new PageReport({ address }))
  }

  /**
   * Returns the host of a third-party page or "Unknown", and null for our own pages. Views show it, because a
   * third-party page could imitate ours.
   */
  get thirdPartyHost(): string | null {
    const { address } = this.report.state
    if (!maySendCommands(originOf(address))) return parseLink(address)?.host ?? ''
    return this.state === 'silent' || this.state === 'moved' ? tr('Unknown') : null
  }

  /**
   * Returns the name of a third-party page. Browsers don't reveal its URL. At first, only the host of the link to it is
   * known (`isOfLink`), and after another load nothing at all.
   */
  get thirdPartyName(): { readonly name: string; readonly isOfLink: boolean } {
    const { host } = parseLink(this.report.state.address) ?? {}
    const isOfLink = this.state !== 'moved' && this.thirdPartyHost === host
    return { name: isOfLink ? host! : tr('Unknown'), isOfLink }
  }

  /** True while it isn't known whose page this is. It must stay invisible until then, because it could imitate ours. */
  get isUnknown(): boolean {
    return this.thirdPartyHost === null && this.state !== 'ready'
  }

  /** Connects to the frame. Pass it as `ref` to the `iframe`. */
  readonly attach = (frame: HTMLIFrameElement): Unsubscribe => {
    this.#frame = frame
    this.#origin = undefined
    this.#become('loading')
    this.#becomeAfter('failed', timeouts.load)
    addEventListener('message', this.#onMessage)
    return () => {
      clearTimeout(this.#timer)
      removeEventListener('message', this.#onMessage)
      this.#frame = null
      shell.forgetFrames()
    }
  }

  /**
   * Handles the `load` event of the frame, which also fires for error pages. One of our own pages has to report soon
   * after it. If it doesn't, loading has failed, or the frame has moved on to a third-party page.
   */
  onLoad(): void {
    if (this.state === 'silent' || this.state === 'moved') this.#become('moved')
    else if (this.state !== 'loading')
      this.#becomeAfter('silent', this.state === 'changing' ? timeouts.late : timeouts.report)
    else if (maySendCommands(originOf(this.address))) this.#becomeAfter('failed', timeouts.report)
    else this.#become('silent')
    for (const host of envProvider().state.pageHosts)
      this.#frame?.contentWindow?.postMessage({ ask: 'page' }, new URL(host).origin)
  }

  /** Loads the page again after a failure, in a new frame. */
  retry(): void {
    this.#become('loading')
  }

  /** Calls a function of the page, if the page defines it. Does nothing before the page has sent its first message. */
  call(name: PageFunction, ...values: readonly string[]): void {
    this.#send(this.#origin, name, values)
  }

  /** Sends an event to the page, as a call of its function `vomoBridgeCallback`. */
  tell(name: string, value: unknown): void {
    this.call('vomoBridgeCallback', name, '', asText(value))
  }

  readonly #onMessage = ({ source, origin, data }: MessageEvent): void => {
    if (!maySendCommands(origin) || !data?.channel) return
    if (data.channel === 'gone') this.#onGone(data.text, data.next)
    if (!source || source !== this.#frame?.contentWindow || data.channel === 'gone') return
    this.#origin = origin
    const isReport = data.channel === 'page'
    if (isReport) this.report.state = PageReport.fromJson(JSON.parse(data.text))
    this.#become('ready')
    if (isReport) return
    const reply: Reply = (name, key, value) => this.#send(origin, 'vomoBridgeCallback', [name, key, asText(value)])
    this.inbox.state = { message: PageMessage.fromJson(data), reply }
  }

  /**
   * Handles the message of a page that the user has left. Its window no longer exists, so the `id` identifies it.
   * `next` is the URL that follows, if it is known.
   */
  #onGone(id: string, next: unknown): void {
    if (id !== this.report.state.id) return
    if (typeof next === 'string') this.report.state = new PageReport({ address: next, id })
    this.#become('changing')
    this.#becomeAfter('silent', timeouts.load)
  }

  #send(origin: string | undefined, call: PageFunction, values: readonly string[]): void {
    if (origin) this.#frame?.contentWindow?.postMessage({ call, values }, origin)
  }

  /** Changes the state after a timeout. An earlier deadline stays, so that a page can't extend it by loading again. */
  #becomeAfter(condition: Condition, time: number): void {
    const deadline = Date.now() + time
    if (deadline > this.#deadline) return
    clearTimeout(this.#timer)
    this.#deadline = deadline
    this.#timer = window.setTimeout(() => this.#become(condition), time)
  }

  #become(condition: Condition): void {
    clearTimeout(this.#timer)
    this.#deadline = Number.POSITIVE_INFINITY
    this.state = condition
  }
}
