import { formatDate } from '#/extension/ex_date'
import { type HttpReply, type HttpRequest, plainPath, urlOf } from '#/services/http/http_client'

export type TrafficBucket =
  'api' | 'image' | 'resource' | 'webSocket' | 'rtcAudio' | 'fileDownload' | 'fileUpload' | 'shortVideo'

const COUNTERS = [
  'uploadBytes',
  'downloadBytes',
  'requestCount',
  'failureCount',
  'retryCount',
  'cacheHitCount',
  'cacheMissCount',
  'rapidRepeatCount',
  'occurrenceCount',
  'responseFieldCount',
  'topLevelFieldCount',
  'dataInnerFieldCount',
  'arrayElementFieldCount',
  'arrayElementCount',
] as const
type Counts = Record<(typeof COUNTERS)[number], number>
const noCounts = () => Object.fromEntries(COUNTERS.map((counter) => [counter, 0])) as Counts

/** Counts for one label, such as an endpoint or a file, on one host. */
export interface TrafficAggregate extends Counts {
  readonly bucket: TrafficBucket
  readonly label: string
  readonly host: string
  readonly accuracy: 'exact' | 'estimated'
  note: string | null
  remoteUrl: string | null
}

/** All counts at one moment, as they are saved on the phone and reported to the server. */
export interface TrafficStatsSnapshot {
  readonly generatedAt: string
  readonly totals: Readonly<Record<string, unknown>>
  readonly items: readonly TrafficAggregate[]
}

/** Milliseconds within which a second request to the same endpoint counts as a rapid repeat. */
const REPEAT = 5000

/**
 * When there are this many entries, new files are counted under their host instead of their own address. Otherwise,
 * thousands of pictures would make the report too large.
 */
const MOST_NAMED = 500

/** Counts the application's traffic until it has been reported. */
export class TrafficStatsStore {
  /** Nothing is counted while this is false. */
  isEnabled = true
  /** Whether the counts have changed since they were last saved. The code that saves them sets this to false. */
  isDirty = false
  #aggregates = new Map<string, TrafficAggregate>()
  #lastRequests = new Map<string, number>()
  #voice = new Map<string, { received: number; sent: number }>()

  recordHttpRequest(request: HttpRequest): void {
    const aggregate = this.#http(request)
    if (!aggregate) return
    aggregate.requestCount++
    aggregate.occurrenceCount++
    aggregate.uploadBytes += byteLength(
      urlOf(request) +
        Object.entries(request.headers).flat().join('') +
        (request.body ? JSON.stringify(request.body) : ''),
    )
    const now = Date.now()
    if (request.isRetry) aggregate.retryCount++
    else if (now - (this.#lastRequests.get(aggregate.label) ?? -Infinity) <= REPEAT) aggregate.rapidRepeatCount++
    this.#lastRequests.set(aggregate.label, now)
  }

  recordHttpResponse(request: HttpRequest, { headers, body }: HttpReply, isSuccess: boolean): void {
    const aggregate = this.#http(request)
    if (!aggregate) return
    const length = headers.get('content-length')
    aggregate.downloadBytes += length && /^\d+$/.test(length) ? Number(length) : byteLength(JSON.stringify(body) ?? '')
    countFields(aggregate, body)
    if (!isSuccess) aggregate.failureCount++
  }

  /** Counts a request that has failed without a response. */
  recordHttpError(request: HttpRequest): void {
    const aggregate = this.#http(request)
    if (aggregate) aggregate.failureCount++
  }

  recordWebSocketMessage(bytes: number, channel: string, message: unknown): void {
    const aggregate = this.#count('webSocket', '', channel, 'requestCount', 0, bytes)
    if (aggregate) countFields(aggregate, message)
  }

  /**
   * Counts the traffic of a voice connection. `received` and `sent` are its total bytes so far, so only the increase
   * since the last call is added.
   */
  recordRtcStats(channel: string, received: number, sent: number): void {
    const last = this.#voice.get(channel)
    const up = Math.max(0, sent - (last?.sent ?? 0))
    const down = Math.max(0, received - (last?.received ?? 0))
    if (this.#count('rtcAudio', 'agora', channel || 'global-room', 'requestCount', up, down))
      this.#voice.set(channel, { received, sent })
  }

  recordDownload(bucket: TrafficBucket, bytes: number, url: string, note?: string): void {
    const host = hostOf(url)
    const isNamed = this.#aggregates.size < MOST_NAMED || this.#aggregates.has(keyOf(bucket, host, url))
    const aggregate = this.#count(bucket, host, isNamed ? url : host, 'requestCount', 0, bytes)
    if (!aggregate) return
    aggregate.note = note ?? aggregate.note
    aggregate.remoteUrl = url
  }

  recordUpload(bytes: number, host: string, label: string): void {
    this.#count('fileUpload', host, label, 'requestCount', bytes)
  }

  recordCacheHit(bucket: TrafficBucket, host: string, label: string): void {
    this.#count(bucket, host, label, 'cacheHitCount')
  }

  recordCacheMiss(bucket: TrafficBucket, host: string, label: string): void {
    this.#count(bucket, host, label, 'cacheMissCount')
  }

  snapshot(): TrafficStatsSnapshot {
    const totals = noCounts()
    const byBucket: Partial<Record<TrafficBucket, Counts>> = {}
    for (const aggregate of this.#aggregates.values()) {
      const { bucket } = aggregate
      add(totals, aggregate)
      add((byBucket[bucket] ??= noCounts()), aggregate)
    }
    const buckets = Object.entries(byBucket).map(([bucket, counts]) => [bucket, withTotal(counts)])
    const snapshot = {
      generatedAt: formatDate(new Date(), 'yyyy-MM-ddTHH:mm:ss.SSS'),
      totals: { ...withTotal(totals), ...averages(totals), byBucket: Object.fromEntries(buckets) },
      items: [...this.#aggregates.values()]
        .map((aggregate) => ({ ...withTotal(aggregate), ...averages(aggregate) }))
        .sort((a, b) => b.totalBytes - a.totalBytes),
    }
    return {
      ...snapshot,
      totals: { ...snapshot.totals, snapshotBytes: byteLength(JSON.stringify(snapshot)) },
    }
  }

  /** Deletes all counts after a user has signed out, so that they aren't reported for the next user of the phone. */
  clear(): void {
    this.#aggregates.clear()
    this.#lastRequests.clear()
    this.isDirty = true
  }

  /** Adds the counts that were saved before the application was closed, and hadn't been reported. */
  restore({ items }: TrafficStatsSnapshot): void {
    for (const item of items) add(this.#aggregate(item.bucket, item.host, item.label, item.accuracy), item)
  }

  /** Subtracts the counts that were reported. Traffic since that snapshot stays. */
  consumeReportedSnapshot({ items }: TrafficStatsSnapshot): void {
    for (const item of items) {
      const key = keyOf(item.bucket, item.host, item.label)
      const aggregate = this.#aggregates.get(key)
      if (!aggregate) continue
      add(aggregate, item, -1)
      if (COUNTERS.every((counter) => !aggregate[counter])) this.#aggregates.delete(key)
    }
    this.isDirty = true
  }

  #http(request: HttpRequest): TrafficAggregate | undefined {
    if (!this.isEnabled) return undefined
    return this.#aggregate('api', hostOf(request.baseUrl), `${request.method} ${plainPath(request)}`, 'estimated')
  }

  #count(
    bucket: TrafficBucket,
    host: string,
    label: string,
    counter: keyof Counts,
    up = 0,
    down = 0,
  ): TrafficAggregate | undefined {
    if (!this.isEnabled) return undefined
    const aggregate = this.#aggregate(bucket, host, label, 'exact')
    aggregate[counter]++
    aggregate.occurrenceCount++
    aggregate.uploadBytes += up
    aggregate.downloadBytes += down
    return aggregate
  }

  #aggregate(
    bucket: TrafficBucket,
    host: string,
    label: string,
    accuracy: TrafficAggregate['accuracy'],
  ): TrafficAggregate {
    this.isDirty = true
    const key = keyOf(bucket, host, label)
    let aggregate = this.#aggregates.get(key)
    if (!aggregate) {
      aggregate = { bucket, label, host, accuracy, ...noCounts(), note: null, remoteUrl: null }
      this.#aggregates.set(key, aggregate)
    }
    return aggregate
  }
}

export const trafficStatsStore = new TrafficStatsStore()

const keyOf = (bucket: TrafficBucket, host: string, label: string) => `${bucket}|${host}|${label}`
const hostOf = (url: string) => /^\w+:\/\/([^/:?#]*)/.exec(url)?.[1] ?? ''

const encoder = new TextEncoder()
const byteLength = (text: string) => encoder.encode(text).length

function add(sum: Counts, counts: Counts, sign = 1): void {
  for (const counter of COUNTERS) sum[counter] = Math.max(0, sum[counter] + sign * counts[counter])
}

const withTotal = <C extends Counts>(counts: C) => ({
  ...counts,
  totalBytes: counts.uploadBytes + counts.downloadBytes,
})

const averages = (counts: Counts) => ({
  averageResponseFieldCount: counts.responseFieldCount / (counts.occurrenceCount || 1),
  averageTopLevelFieldCount: counts.topLevelFieldCount / (counts.occurrenceCount || 1),
  averageDataInnerFieldCount: counts.dataInnerFieldCount / (counts.occurrenceCount || 1),
  averageArrayElementFieldCount: counts.arrayElementFieldCount / (counts.arrayElementCount || 1),
})

/** Returns the number of fields in a JSON value, at any depth. */
function fieldsIn(value: unknown): number {
  if (typeof value !== 'object' || !value) return 0
  let count = 0
  for (const item of Object.values(value)) count += fieldsIn(item) + (Array.isArray(value) ? 0 : 1)
  return count
}

/** Adds the numbers of fields and list elements in a response or push message. */
function countFields(aggregate: TrafficAggregate, body: unknown): void {
  if (typeof body !== 'object' || !body || Array.isArray(body)) {
    aggregate.responseFieldCount += fieldsIn(body)
    return
  }
  let inner = 0
  for (const [name, value] of Object.entries(body)) {
    if (name === 'data') inner = countData(aggregate, value)
    else aggregate.responseFieldCount += fieldsIn(value)
    aggregate.topLevelFieldCount++
    aggregate.responseFieldCount++
  }
  aggregate.responseFieldCount += inner
  aggregate.dataInnerFieldCount += inner
}

function countData(aggregate: TrafficAggregate, data: unknown): number {
  const fields = fieldsIn(data)
  if (Array.isArray(data)) {
    aggregate.arrayElementFieldCount += fields
    for (const element of data) if (typeof element === 'object' && element) aggregate.arrayElementCount++
  }
  return fields
}
