import { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { type Field, readLeniently, type ValueOf } from '#/model/record'
import { RoomApi } from '#/services/api/room_api'
import { longLinkProvider } from '#/services/long_link/long_link'
import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { runIsolated, type Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { readJson } from '#/utils/read_json'
import { retryDelayFor } from '#/utils/retry_delay'
import { wait } from '#/utils/wait'

const decoder = new TextDecoder()

/**
 * Matches pushes that contain a complete state, so that outdated ones can be skipped. The server sends some with every
 * gift. Of those within `LIMIT_PERIOD`, only the first and the latest are parsed.
 */
const statePushes = /"event":"(RoomMicUpdateEvent|RoomGiftStreamUpdateEvent)"/
/** Number of bytes at the start of a push in which `statePushes` looks for the name of the event. */
const HEAD_LENGTH = 100
/** Milliseconds within which only the first and the latest push with a complete state are parsed. */
const LIMIT_PERIOD = 100

type Subscriber = (message: LongLinkMsg) => void
export type PushListener<F> = (payload: ValueOf<F>, message: LongLinkMsg) => void

const readToken = async (channel: string) => (await RoomApi.genGlobalToken(channel)) || Promise.reject('no token')

/**
 * A channel of the long link, which is the connection for pushes from the server. Passes each push to the subscribers
 * of its event. The state is true while the channel is subscribed. After a reconnect, it subscribes again.
 */
export abstract class LongLinkHandler extends StateObject<boolean> {
  readonly #subscribers = new Map<string, readonly Subscriber[]>()
  readonly #unreadable = new Set<string>()
  /** The events whose pushes are limited now (see `statePushes`), each with its latest push that isn't parsed yet. */
  readonly #latest = new Map<string, Uint8Array | undefined>()
  /** The payload that was parsed last, so that several subscribers of one push don't parse it again. */
  #reading: { message?: LongLinkMsg; payload?: Field; content?: { value: unknown } | undefined } = {}
  #refusals = 0

  protected abstract readonly channel: string

  build(): boolean {
    const client = this.watch(longLinkProvider())
    if (!client) return false
    const { channel } = this
    this.#latest.clear()
    const subscription = client.newSubscription(channel, { getToken: () => readToken(channel) })
    subscription.on('subscribed', () => {
      this.#refusals = 0
      this.state = true
    })
    // The server has refused the token. This subscription would use it again, so a new one is created after a delay.
    subscription.on('unsubscribed', ({ code }) => {
      if (code) this.after(retryDelayFor(++this.#refusals), () => this.invalidate())
    })
    // An error that is thrown in this listener would end the connection for good.
    subscription.on('publication', ({ data }) => runIsolated(() => this.#receive(data)))
    subscription.subscribe()
    this.onDispose(() => client.removeSubscription(subscription))
    return false
  }

  /**
   * Resolves when the channel is subscribed, or after `timeout` milliseconds. Until then, a lost connection is retried
   * every second.
   */
  async subscribed(timeout: number): Promise<void> {
    if (this.state) return
    longLinkProvider().retryNow()
    const ends = [this.every(1000, () => longLinkProvider().retryNow())]
    const news = new Promise<void>((resolve) => {
      ends.push(this.listen((isSubscribed) => isSubscribed && resolve()))
    })
    await Promise.race([news, wait(timeout)])
    for (const end of ends) end()
  }

  /**
   * Calls `listener` with the parsed payload of each push of the event, and keeps the channel subscribed. The returned
   * function ends both.
   */
  addSubscriber<F extends Field>(event: string, payload: F, listener: PushListener<F>): Unsubscribe {
    const close = this.listen()
    const end = this.on(event, payload, listener)
    return () => {
      end()
      close()
    }
  }

  /** Calls `listener` for each push of the event, like `addSubscriber`, but doesn't keep the channel subscribed. */
  protected on<F extends Field>(event: string, payload: F, listener: PushListener<F>): Unsubscribe {
    const subscriber: Subscriber = (message) => {
      if (this.#reading.message !== message || this.#reading.payload !== payload) {
        const content = this.#parse(message.event, () => parsePayload(payload, message.payload))
        this.#reading = { message, payload, content }
      }
      const { content } = this.#reading
      if (content) listener(content.value as ValueOf<F>, message)
    }
    const all = () => this.#subscribers.get(event) ?? []
    this.#subscribers.set(event, [...all(), subscriber])
    return () =>
      void this.#subscribers.set(
        event,
        all().filter((other) => other !== subscriber),
      )
  }

  /**
   * Parses data from a push. Returns undefined if that fails. In lists, only the broken items are left out. An error is
   * logged only once for each event, since the same broken push may come often.
   */
  #parse<T>(what: string, read: () => T): { value: T } | undefined {
    const tell = (error: unknown) => {
      if (!this.#unreadable.has(what)) Logger.error('parse_error', `${what} of ${this.channel}`, error)
      this.#unreadable.add(what)
    }
    try {
      return { value: readLeniently(read, tell) }
    } catch (error) {
      tell(error)
    }
  }

  #receive(data: Uint8Array) {
    const [, event] = statePushes.exec(decoder.decode(data.subarray(0, HEAD_LENGTH))) ?? []
    if (event && this.#latest.has(event)) {
      const unread = this.#latest.get(event)
      if (unread) trafficStatsStore.recordWebSocketMessage(unread.length, this.channel, null)
      return void this.#latest.set(event, data)
    }
    if (event) {
      this.#latest.set(event, undefined)
      this.after(LIMIT_PERIOD, () => {
        const latest = this.#latest.get(event)
        this.#latest.delete(event)
        if (latest) this.#receive(latest)
      })
    }
    this.#deliver(data)
  }

  #deliver(data: Uint8Array) {
    const push = this.#parse('an envelope', () => {
      const json = readJson(decoder.decode(data))
      trafficStatsStore.recordWebSocketMessage(data.length, this.channel, json)
      vomoLongLinkDebugService.recordIncomingMessage(data.length, this.channel, json)
      return LongLinkMsg.fromJson(json)
    })
    if (!push) return
    const { event } = push.value
    const subscribers = this.#subscribers.get(event) ?? []
    if (import.meta.env.DEV && !subscribers.length)
      console.info(`No subscriber for ${event} on the channel ${this.channel}`)
    for (const subscriber of subscribers) runIsolated(() => subscriber(push.value))
  }
}

/** Parses a payload. Servers send it either as JSON or as a string that contains JSON. */
function parsePayload<F extends Field>(payload: F, json: unknown): ValueOf<F> {
  const read = (json: unknown) => payload.read(json) as ValueOf<F>
  if (typeof json !== 'string') return read(json)
  const isRecord = typeof payload === 'function' // it can't be parsed from a string, and exceptions are slow
  try {
    if (!isRecord) return read(json)
  } catch {}
  return read(readJson(json))
}
