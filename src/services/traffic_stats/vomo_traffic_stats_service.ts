import { envProd } from '#/config/env_prod'
import { files } from '#/platform/files'
import { CommonApi } from '#/services/api/common_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { type AsyncValue, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { TrafficAwareOssUploader } from './traffic_aware_oss_uploader'
import { type TrafficStatsSnapshot, trafficStatsStore } from './traffic_stats_store'

const FILE = 'traffic_stats_logs/traffic_stats_snapshot.json'
/** The interval at which the counts are saved on the phone, in milliseconds. */
const SAVE_INTERVAL = 30_000
/** The interval at which the counts are reported to the server, in milliseconds. */
const REPORT_INTERVAL = 1_800_000
const REPORTS_A_DAY = 3

/** Saves the traffic statistics on the phone, and reports them to the server. This object has no state of its own. */
export class VomoTrafficStatsService extends StateObject<null> {
  #restoring: Promise<void> | undefined
  #isReporting = false
  #mustRepeat = false
  #day = ''
  #reports = 0

  build(): null {
    this.onDispose(countPictures())
    const onUser = ({ value }: AsyncValue<number | null>, before: AsyncValue<number | null>) => {
      if (before.value && before.value !== value) void this.#clear()
    }
    this.onDispose(authenticationUIDProvider().listen(onUser))
    this.every(SAVE_INTERVAL, () => void this.#save())
    this.every(REPORT_INTERVAL, () => void this.#reportInBackground())
    return null
  }

  /**
   * Reports the statistics if the last report is at least 30 minutes old, even if the application was restarted since.
   * Never rejects.
   */
  async reportAfterEnterMainPage(): Promise<void> {
    try {
      if (Date.now() - (await SpUtil.getInt('traffic_stats_last_report_at')) >= REPORT_INTERVAL) await this.reportNow()
    } catch (error) {
      Logger.network('api_request_failed', 'VomoTrafficStatsService.reportAfterEnterMainPage error', error)
    }
  }

  /** Reports the statistics, and logs a failure instead of rejecting. */
  async #reportInBackground(): Promise<void> {
    await this.reportNow().catch((error) => {
      Logger.network('api_request_failed', 'VomoTrafficStatsService.reportNow error', error)
    })
  }

  /**
   * Reports the statistics, at most three times a day; a restart resets the count. Resolves with whether it has tried,
   * even if the server refused. During another report, it returns false, and a new report follows that one.
   */
  async reportNow(): Promise<boolean> {
    const today = new Date().toDateString()
    if (today !== this.#day) this.#reports = 0
    this.#day = today
    if (!trafficStatsStore.isEnabled || this.#reports >= REPORTS_A_DAY) return false
    if (this.#isReporting) {
      this.#mustRepeat = true
      return false
    }
    this.#isReporting = true
    try {
      await this.#restored
      await this.#report()
      this.#reports++
      return true
    } finally {
      this.#isReporting = false
      if (this.#mustRepeat) void this.#reportInBackground()
      this.#mustRepeat = false
    }
  }

  async #report() {
    const snapshot = trafficStatsStore.snapshot()
    const credentials = await CommonApi.getUploadParam()
    if (!credentials)
      return Logger.network(
        'failed_upload_params_failed',
        'Failed to obtain the upload parameters, on report traffic, stats, uploadModel == null.',
      )
    const { path } = credentials
    const report = new Blob([JSON.stringify(snapshot)])
    await TrafficAwareOssUploader.putBytesObject(credentials, report, `traffic_stats_upload\n${path}`)
    if (!(await CommonApi.uploadLog(path))) return
    trafficStatsStore.consumeReportedSnapshot(snapshot)
    await Promise.all([SpUtil.setInt('traffic_stats_last_report_at', Date.now()), this.#save()])
  }

  async #clear() {
    await this.#restored
    trafficStatsStore.clear()
    await this.#save()
  }

  async #save() {
    await this.#restored
    if (!trafficStatsStore.isEnabled || !trafficStatsStore.isDirty) return
    trafficStatsStore.isDirty = false
    try {
      await files.write(FILE, JSON.stringify(trafficStatsStore.snapshot()))
    } catch (error) {
      trafficStatsStore.isDirty = true // tries again later, when the disk may have space
      Logger.error('try_catch_exception', 'VomoTrafficStatsService can’t save the statistics', error)
    }
  }

  /** Resolves when the counts that were saved before the last restart have been added. The first access loads them. */
  get #restored(): Promise<void> {
    return (this.#restoring ??= this.#restore())
  }

  async #restore() {
    try {
      const stored = await files.read(FILE)
      if (stored) trafficStatsStore.restore(JSON.parse(stored) as TrafficStatsSnapshot)
    } catch (error) {
      Logger.error('parse_error', 'VomoTrafficStatsService stored snapshot', error)
    }
  }
}
export const vomoTrafficStatsServiceProvider = VomoTrafficStatsService.provider('vomoTrafficStatsServiceProvider', {
  ofPhone: true,
})

const { mapTiles } = envProd
/** Matches map tiles. They are counted together, since the address of a single tile reveals where the user is. */
const tile = new RegExp(`^${mapTiles.replace(/[.?+]/g, '\\$&').replace(/\{\w+\}/g, '[^/]+')}`)

/**
 * Counts the pictures that the browser loads by itself, except for those from its cache. Pictures from hosts that don't
 * send the header `Timing-Allow-Origin` count as 0 bytes.
 */
function countPictures(): Unsubscribe {
  const observer = new PerformanceObserver((list) => {
    for (const entry of list.getEntries() as PerformanceResourceTiming[])
      if (entry.initiatorType === 'img' && (entry.transferSize > 0 || !entry.decodedBodySize))
        trafficStatsStore.recordDownload('image', entry.transferSize, entry.name.replace(tile, mapTiles))
  })
  observer.observe({ type: 'resource' })
  return () => observer.disconnect()
}
