import type { DBSchema } from 'idb'
import { database } from '#/platform/database'
import { network } from '#/platform/network'
import { shareInFlight } from '#/utils/async_tasks'
import { DAY } from '#/utils/time'

interface Schema extends DBSchema {
  files: { key: string; value: Blob }
  /**
   * When each file was last used, and until when it is valid. Separate from `files`, since updating these times would
   * otherwise store the whole file again.
   */
  uses: { key: string; value: { url: string; usedAt: number; validTill: number }; indexes: { usedAt: number } }
}

const LONGEST_UNUSED = 30 * DAY
const MOST_FILES = 1000
const MOST_DOWNLOADS = 10

const openDatabase = database<Schema>('vomo_cache_manager', 1, (database) => {
  database.createObjectStore('files')
  database.createObjectStore('uses', { keyPath: 'url' }).createIndex('usedAt', 'usedAt')
})

const open = async () => {
  const change = (await openDatabase()).transaction(['files', 'uses'], 'readwrite')
  return { files: change.objectStore('files'), uses: change.objectStore('uses'), done: change.done }
}

async function store(url: string, file: Blob, validTill: number) {
  const { files, uses, done } = await open()
  await Promise.all([files.put(file, url), uses.put({ url, usedAt: Date.now(), validTill }), done])
}

/**
 * Deletes files that weren't used for 30 days, and the least recently used ones beyond 1000 files. With `isFull`,
 * deletes the least recently used half of all files instead.
 */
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

async function storeOrMakeRoom(...file: Parameters<typeof store>) {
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

/** Milliseconds without new data after which a download is aborted. */
const LONGEST_SILENCE = 20_000
/**
 * The largest download, in bytes. Larger ones are aborted, since anybody can upload files that other users must load.
 */
const LARGEST_FILE = 128 * 2 ** 20

/** Downloads a file. Rejects if it is too large, or if no data arrives for 20 seconds. The total time isn't limited. */
async function fetchFile(url: string): Promise<{ file: Blob; headers: Headers }> {
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const listen = () => {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(new Error(`No more data from ${url}`)), LONGEST_SILENCE)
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

/** Returns how long a file is valid by its "cache-control" header, in milliseconds. The default is 7 days. */
export function validity(cacheControl: string | null): number {
  let seconds = 7 * 86_400
  for (const rule of (cacheControl ?? '').toLowerCase().split(',')) {
    const [name, value] = rule.trim().split('=')
    if (name === 'no-cache') seconds = 0
    if (name === 'max-age' && Number(value) > 0) seconds = Number(value)
  }
  return seconds * 1000
}

/** Downloads files and stores them on the phone. If nothing can be stored, each use downloads the file again. */
export const VomoCacheManager = {
  /**
   * Returns the stored file while it is valid, otherwise downloads it again. If the download fails, returns the
   * outdated file, or rejects if there is none.
   */
  async getFile(url: string): Promise<Blob> {
    const stored = await VomoCacheManager.find(url)
    if (stored?.isValid) return stored.file
    return VomoCacheManager.download(url).catch((error) => {
      if (stored) return stored.file
      throw error
    })
  },

  /** Returns the stored file, even if it is outdated (`isValid` is false then), or undefined if there is none. */
  async find(url: string): Promise<{ file: Blob; isValid: boolean } | undefined> {
    try {
      const stored = await openDatabase()
      const [file, use] = await Promise.all([stored.get('files', url), stored.get('uses', url)])
      if (!file || !use) return
      // Reading a byte fails if the browser has lost the file.
      await Promise.all([file.slice(0, 1).arrayBuffer(), stored.put('uses', { ...use, usedAt: Date.now() })])
      return { file, isValid: Date.now() < use.validTill }
    } catch {
      await VomoCacheManager.remove(url)
    }
  },

  /**
   * Downloads a file, even if it is stored already, and stores it. Parallel calls for an address share one download.
   */
  download: shareInFlight((url) =>
    withinLimit(async () => {
      const { file, headers } = await fetchFile(url)
      const validTill = Date.now() + validity(headers.get('cache-control'))
      if (file.size > 0) await storeOrMakeRoom(url, file, validTill).catch(() => {})
      return file
    }),
  ),

  async remove(url: string): Promise<void> {
    const stored = await openDatabase().catch(() => undefined)
    await Promise.all([stored?.delete('files', url), stored?.delete('uses', url)]).catch(() => {})
  },
}
