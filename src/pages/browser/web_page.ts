import { envProvider } from '#/config/env'
import { opt, or, record, text } from '#/model/record'
import { shell } from '#/platform/shell'
import { Notifier, type Unsubscribe } from '#/state/notifier'
import { parseLink } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'

/** What a page posts on one of its channels. */
export class PageMessage extends record('PageMessage', { channel: text, text: or(text, '') }) {}

/** Where a page of ours stands, as it tells by itself. By its `id` it says goodbye. */
export class PageReport extends record('PageReport', { address: text, title: opt(text), id: opt(text) }) {}

/**
 * `silent` pages are shown but can't talk to us: those of others, and those that refuse to stand in a frame. `moved`
 * ones are silent, too, and have loaded something else since. While one is `changing`, ours has gone and nobody has
 * spoken since.
 */
export type Condition = 'loading' | 'ready' | 'changing' | 'silent' | 'moved' | 'failed'

/** Functions that a page may have, which are called with texts. */
type Offered = 'vomoBridgeCallback' | 'HttpTool.NativeToJs' | 'rechargeSuccess' | 'appOnResume' | 'appOnPause'
/** Answers the page that has asked, even when the frame has moved on to another one by then. */
export type Reply = (name: string, key: string, value: unknown) => void

const asText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

/** The origin of a web address, none for any other link. */
export function originOf(address: string): string | undefined {
  const url = parseLink(address)
  return url && /^https?:$/.test(url.protocol) ? url.origin : undefined
}

/** Whether pages of this origin may ask the application for something. */
export const mayAsk = (origin: string | undefined): boolean =>
  origin !== undefined && envProvider().state.pageHosts.some((host) => originOf(host) === origin)

const timeouts = { load: 20_000, report: 3000, late: 300 }

/**
 * A frame with a web page, and the only way between that page and the application. Its state tells how the page does.
 */
export class WebPage extends Notifier<Condition> {
  #frame: HTMLIFrameElement | null = null
  /** Where the page comes from that last spoke to us. Nobody else may hear us. */
  #origin: string | undefined
  #timer = 0
  #deadline = Number.POSITIVE_INFINITY

  /** The latest message, and the way to answer it. */
  readonly inbox = new Notifier<{ message: PageMessage; reply: Reply } | null>(null)

  readonly report: Notifier<PageReport>

  constructor(readonly address: string) {
    super(originOf(address) ? 'loading' : 'failed')
    this.report = new Notifier(new PageReport({ address }))
  }

  /** Whose page this is, unless it is ours. Others could pretend to be us, so views name them. */
  get stranger(): string | null {
    const { address } = this.report.state
    if (!mayAsk(originOf(address))) return parseLink(address)?.host ?? ''
    return this.state === 'silent' || this.state === 'moved' ? tr('Unknown') : null
  }

  /**
   * What views call such a page. No browser tells where it has led on to: at first only the link is known, and nothing
   * once something else has loaded.
   */
  get strangerName(): { readonly name: string; readonly isOfLink: boolean } {
    const { host } = parseLink(this.report.state.address) ?? {}
    const isOfLink = this.state !== 'moved' && this.stranger === host
    return { name: isOfLink ? host! : tr('Unknown'), isOfLink }
  }

  /** Whether it could be anybody's: nothing of it may be seen as long as nothing names it. */
  get isUnknown(): boolean {
    return this.stranger === null && this.state !== 'ready'
  }

  /** The `ref` of the frame. */
  readonly attach = (frame: HTMLIFrameElement): Unsubscribe => {
    this.#frame = frame
    this.#origin = undefined
    this.#become('loading')
    this.#expect('failed', timeouts.load)
    addEventListener('message', this.#onMessage)
    return () => {
      clearTimeout(this.#timer)
      removeEventListener('message', this.#onMessage)
      this.#frame = null
      shell.forgetFrames()
    }
  }

  /**
   * The frame has something to show, if only that there is nothing. Pages that may talk to us do so by then. Later it
   * may have moved on to anybody, also from an address of ours: who has no word for us is a stranger.
   */
  onLoad(): void {
    if (this.state === 'silent' || this.state === 'moved') this.#become('moved')
    else if (this.state !== 'loading')
      this.#expect('silent', this.state === 'changing' ? timeouts.late : timeouts.report)
    else if (mayAsk(originOf(this.address))) this.#expect('failed', timeouts.report)
    else this.#become('silent')
    for (const host of envProvider().state.pageHosts)
      this.#frame?.contentWindow?.postMessage({ ask: 'page' }, new URL(host).origin)
  }

  /** Has the frame made anew, after a failure. */
  retry(): void {
    this.#become('loading')
  }

  /** Calls a function of the page, if it has it. */
  call(name: Offered, ...values: readonly string[]): void {
    this.#send(this.#origin, name, values)
  }

  /** Tells the page what it hasn't asked for. */
  tell(name: string, value: unknown): void {
    this.call('vomoBridgeCallback', name, '', asText(value))
  }

  readonly #onMessage = ({ source, origin, data }: MessageEvent): void => {
    if (!mayAsk(origin) || !data?.channel) return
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

  /** A page that has gone has no window any more, and is known by the id. It may tell where it leads. */
  #onGone(id: string, next: unknown): void {
    if (id !== this.report.state.id) return
    if (typeof next === 'string') this.report.state = new PageReport({ address: next, id })
    this.#become('changing')
    this.#expect('silent', timeouts.load)
  }

  #send(origin: string | undefined, call: Offered, values: readonly string[]): void {
    if (origin) this.#frame?.contentWindow?.postMessage({ call, values }, origin)
  }

  /** Nobody gains time by loading again. */
  #expect(condition: Condition, time: number): void {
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
