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

/** Pushes that tell a whole state. Each gift brings some, so that in a storm only the latest within a moment is read. */
const states = /"event":"(RoomMicUpdateEvent|RoomGiftStreamUpdateEvent)"/
/** Where a push has its name, in bytes. */
const HEAD = 100
/** Milliseconds. */
const MOMENT = 100

type Subscriber = (message: LongLinkMsg) => void
export type PushListener<F> = (payload: ValueOf<F>, message: LongLinkMsg) => void

const readToken = async (channel: string) => (await RoomApi.genGlobalToken(channel)) || Promise.reject('no token')

/**
 * A channel of the long link, subscribed anew on each connection. It hands every push to the subscribers of its event.
 * Its state tells whether it is subscribed.
 */
export abstract class LongLinkHandler extends StateObject<boolean> {
  readonly #subscribers = new Map<string, readonly Subscriber[]>()
  readonly #unreadable = new Set<string>()
  /** By event: what came in the moment after one that was read. */
  readonly #latest = new Map<string, Uint8Array | undefined>()
  /** The payload that was read last, for further subscribers of the same push. */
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
    // The subscription would keep its token, which the server has refused.
    subscription.on('unsubscribed', ({ code }) => {
      if (code) this.after(retryDelayFor(++this.#refusals), () => this.invalidate())
    })
    // A listener that throws would end the connection for good.
    subscription.on('publication', ({ data }) => runIsolated(() => this.#receive(data)))
    subscription.subscribe()
    this.onDispose(() => client.removeSubscription(subscription))
    return false
  }

  /** Comes when the channel is subscribed, or after so many milliseconds without that. The link is tried all the while. */
  async subscribed(patience: number): Promise<void> {
    if (this.state) return
    longLinkProvider().hurry()
    const ends = [this.every(1000, () => longLinkProvider().hurry())]
    const news = new Promise<void>((resolve) => {
      ends.push(this.listen((isSubscribed) => isSubscribed && resolve()))
    })
    await Promise.race([news, wait(patience)])
    for (const end of ends) end()
  }

  /** Hears the pushes of one event, with their payload read. Keeps the channel until the result is called. */
  addSubscriber<F extends Field>(event: string, payload: F, hear: PushListener<F>): Unsubscribe {
    const close = this.listen()
    const end = this.on(event, payload, hear)
    return () => {
      end()
      close()
    }
  }

  /** As `addSubscriber`, but only while others keep the channel. */
  protected on<F extends Field>(event: string, payload: F, hear: PushListener<F>): Unsubscribe {
    const subscriber: Subscriber = (message) => {
      if (this.#reading.message !== message || this.#reading.payload !== payload) {
        const content = this.#read(message.event, () => readEither(payload, message.payload))
        this.#reading = { message, payload, content }
      }
      const { content } = this.#reading
      if (content) hear(content.value as ValueOf<F>, message)
    }
    const all = () => this.#subscribers.get(event) ?? []
    this.#subscribers.set(event, [...all(), subscriber])
    return () =>
      void this.#subscribers.set(
        event,
        all().filter((other) => other !== subscriber),
      )
  }

  /** Nothing when it can't be read; without those items of its lists that can't. A flood of such pushes is told of once. */
  #read<T>(what: string, read: () => T): { value: T } | undefined {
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
    const [, event] = states.exec(decoder.decode(data.subarray(0, HEAD))) ?? []
    if (event && this.#latest.has(event)) {
      const unread = this.#latest.get(event)
      if (unread) trafficStatsStore.recordWebSocketMessage(unread.length, this.channel, null)
      return void this.#latest.set(event, data)
    }
    if (event) {
      this.#latest.set(event, undefined)
      this.after(MOMENT, () => {
        const latest = this.#latest.get(event)
        this.#latest.delete(event)
        if (latest) this.#receive(latest)
      })
    }
    this.#deliver(data)
  }

  #deliver(data: Uint8Array) {
    const push = this.#read('an envelope', () => {
      const json = readJson(decoder.decode(data))
      trafficStatsStore.recordWebSocketMessage(data.length, this.channel, json)
      vomoLongLinkDebugService.recordIncomingMessage(data.length, this.channel, json)
      return LongLinkMsg.fromJson(json)
    })
    if (!push) return
    const { event } = push.value
    const subscribers = this.#subscribers.get(event) ?? []
    if (import.meta.env.DEV && !subscribers.length) console.info(`Nobody hears ${event} of ${this.channel}`)
    for (const subscriber of subscribers) runIsolated(() => subscriber(push.value))
  }
}

/** Servers send payloads as they are, or as a text of JSON. */
function readEither<F extends Field>(payload: F, json: unknown): ValueOf<F> {
  const read = (json: unknown) => payload.read(json) as ValueOf<F>
  if (typeof json !== 'string') return read(json)
  const isRecord = typeof payload === 'function' // which a text never is, and errors are slow
  try {
    if (!isRecord) return read(json)
  } catch {}
  return read(readJson(json))
}
