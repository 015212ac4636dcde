import type { DBSchema } from 'idb'
import { database } from '#/platform/database'
import { network } from '#/platform/network'
import { shareInFlight } from '#/utils/async_tasks'
import { DAY } from '#/utils/time'

interface Schema extends DBSchema {
  files: { key: string; value: Blob }
  /** Apart from the files, so that using one doesn't write it again. */
  uses: { key: string; value: { url: string; usedAt: number; validTill: number }; indexes: { usedAt: number } }
}

const LONGEST_UNUSED = 30 * DAY
const MOST_FILES = 1000
const MOST_DOWNLOADS = 10

const box = database<Schema>('vomo_cache_manager', 1, (database) => {
  database.createObjectStore('files')
  database.createObjectStore('uses', { keyPath: 'url' }).createIndex('usedAt', 'usedAt')
})

const open = async () => {
  const change = (await box()).transaction(['files', 'uses'], 'readwrite')
  return { files: change.objectStore('files'), uses: change.objectStore('uses'), done: change.done }
}

async function store(url: string, file: Blob, validTill: number) {
  const { files, uses, done } = await open()
  await Promise.all([files.put(file, url), uses.put({ url, usedAt: Date.now(), validTill }), done])
}

/** Drops files that are too many or too long unused: half of them when the disk is full. */
async function trim(isFull: boolean) {
  const { files, uses, done } = await open()
  const count = await uses.count()
  const surplus = isFull ? count / 2 : count - MOST_FILES
  let oldest = await uses.index('usedAt').openCursor()
  for (let i = 0; oldest && (i < surplus || oldest.value.usedAt < Date.now() - LONGEST_UNUSED); i++) {
    await Promise.all([files.delete(oldest.value.url), oldest.delete()])
    oldest = await oldest.continue()
  }
  await done
}

async function keep(...file: Parameters<typeof store>) {
  await store(...file).catch(async () => {
    await trim(true)
    await store(...file)
  })
  await trim(false)
}

let downloads = 0
const waiting: (() => void)[] = []
async function withinLimit<T>(download: () => Promise<T>): Promise<T> {
  if (downloads === MOST_DOWNLOADS) await new Promise<void>((start) => waiting.push(start))
  else downloads++
  try {
    return await download()
  } finally {
    const next = waiting.shift()
    if (next) next()
    else downloads--
  }
}

/** Milliseconds. */
const LONGEST_SILENCE = 20_000
/** Bytes. Users choose some of the files, and everybody around loads them. */
const LARGEST_FILE = 128 * 2 ** 20

/** Takes as long as a slow network needs, but gives up when nothing more comes. */
async function fetchFile(url: string): Promise<{ file: Blob; headers: Headers }> {
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const listen = () => {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(new Error(`Nothing more comes from ${url}`)), LONGEST_SILENCE)
  }
  try {
    listen()
    const { ok, status, headers, body } = await network.fetch(url, { cache: 'no-store', signal: silence.signal })
    if (!ok) throw new Error(`${status} for ${url}`)
    const parts: Uint8Array<ArrayBuffer>[] = []
    const reader = body!.getReader()
    let size = 0
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      size += part.value.length
      if (Math.max(size, Number(headers.get('content-length')) || 0) > LARGEST_FILE) {
        void reader.cancel()
        throw new RangeError(`${url} is too large`)
      }
      parts.push(part.value)
      listen()
    }
    return { file: new Blob(parts, { type: headers.get('content-type') ?? '' }), headers }
  } finally {
    clearTimeout(timer)
  }
}

/** For how many milliseconds a file is valid, by its "cache-control" header: 7 days if that doesn't say. */
export function validity(cacheControl: string | null): number {
  let seconds = 7 * 86_400
  for (const rule of (cacheControl ?? '').toLowerCase().split(',')) {
    const [name, value] = rule.trim().split('=')
    if (name === 'no-cache') seconds = 0
    if (name === 'max-age' && Number(value) > 0) seconds = Number(value)
  }
  return seconds * 1000
}

/** The files that the application has downloaded, by their addresses. Where nothing can be stored, it only downloads more. */
export const VomoCacheManager = {
  /** The file of an address: the stored one while it's valid or can't be renewed, else a new one. */
  async getFile(url: string): Promise<Blob> {
    const stored = await VomoCacheManager.find(url)
    if (stored?.isValid) return stored.file
    return VomoCacheManager.download(url).catch((error) => {
      if (stored) return stored.file
      throw error
    })
  },

  /** What is stored, however old it is. */
  async find(url: string): Promise<{ file: Blob; isValid: boolean } | undefined> {
    try {
      const stored = await box()
      const [file, use] = await Promise.all([stored.get('files', url), stored.get('uses', url)])
      if (!file || !use) return
      // Fails when the file has gone from the disk.
      await Promise.all([file.slice(0, 1).arrayBuffer(), stored.put('uses', { ...use, usedAt: Date.now() })])
      return { file, isValid: Date.now() < use.validTill }
    } catch {
      await VomoCacheManager.remove(url)
    }
  },

  /** Downloads a file and stores it. */
  download: shareInFlight((url) =>
    withinLimit(async () => {
      const { file, headers } = await fetchFile(url)
      const validTill = Date.now() + validity(headers.get('cache-control'))
      if (file.size > 0) await keep(url, file, validTill).catch(() => {})
      return file
    }),
  ),

  async remove(url: string): Promise<void> {
    const stored = await box().catch(() => undefined)
    await Promise.all([stored?.delete('files', url), stored?.delete('uses', url)]).catch(() => {})
  },
}
