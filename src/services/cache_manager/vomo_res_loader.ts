import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { shareInFlight } from '#/utils/async_tasks'
import { Logger } from '#/utils/logger/logger'
import { VomoBytesPool } from './vomo_bytes_pool'
import { VomoCacheManager } from './vomo_cache_manager'

const pool = new VomoBytesPool()
/** Files that were downloaded again, by address. `load` returns the same objects, so that `reload` recognises them. */
const reloads = new Map<string, Promise<Blob | undefined>>()
const isRemote = (url: string) => url.startsWith('http')
/** True if the address ends like that of a video. Videos are too large to be kept in memory. */
const isVideo = (url: string) => /\.(mp4|vap)$/.test(url)

async function readAsset(name: string): Promise<Blob> {
  const response = await fetch(name)
  // Some servers respond with the application's HTML page if the file doesn't exist.
  const isPage = response.headers.get('content-type')?.startsWith('text/html')
  if (!response.ok || isPage) throw new Error(`${response.status} for ${name}`)
  return response.blob()
}

const read = shareInFlight(async (url) => {
  try {
    if (!isRemote(url)) return await readAsset(url)
    const stored = await VomoCacheManager.find(url)
    if (stored) {
      trafficStatsStore.recordCacheHit('resource', 'disk', url)
      return stored.file
    }
    trafficStatsStore.recordCacheMiss('resource', 'disk', url)
    const file = await VomoCacheManager.download(url)
    trafficStatsStore.recordDownload('resource', file.size, url)
    return file
  } catch (error) {
    if (isRemote(url)) Logger.network('response_error', `load remote resource error: url=${url}`, error)
    else Logger.error('try_catch_exception', `load local resource error: url=${url}`, error)
  }
})

/** Loads effects and pictures, by their addresses or by the names of files that the application ships. */
export const VomoResLoader = {
  /** Returns the stored file, even an outdated one, or downloads it. Returns undefined if it can't be loaded. */
  async load(url: string): Promise<Blob | undefined> {
    const kept = (await reloads.get(url)) ?? pool.get(url)
    if (kept) trafficStatsStore.recordCacheHit('resource', 'memory', url)
    const file = kept ?? (await read(url))
    if (file?.size && !isVideo(url)) pool.put(url, file)
    return file
  },

  /**
   * Downloads a file again because the stored one (`broken`) can't be played. Each address is downloaded again only
   * once; later calls return the same file. Returns undefined if that is `broken` itself, or if the download fails.
   */
  async reload(url: string, broken: Blob): Promise<Blob | undefined> {
    if (!isRemote(url)) return
    const reload = async () => {
      pool.remove(url)
      await VomoCacheManager.remove(url)
      return read(url)
    }
    const again = reloads.get(url) ?? reload()
    reloads.set(url, again)
    const file = await again
    return file === broken ? undefined : file
  },
}
