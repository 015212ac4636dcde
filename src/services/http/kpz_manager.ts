import { hostResolver } from '#/platform/host_resolver'
import { client } from '#/services/api/common/client'
import { readConfig } from '#/services/api/config_api'
import { authenticationUIDProvider, isMe } from '#/services/state_manager/authentication_state'
import { Logger } from '#/utils/logger/logger'

/** Delay between finding an address and reporting it to the server, in milliseconds. */
const REPORT_AFTER = 20_000
/** Delay between finding an address and uploading the log, in milliseconds. */
const LOG_AFTER = 120_000
const LOGS_A_DAY = 2

/** Looks up servers by public name servers if the phone's own name service fails. */
export class KPZManager {
  #isReporting = false
  readonly #resolvedHosts = new Set<string>()

  /** Loads whether this phone reports the addresses that it finds. The server chooses some users for that. */
  async loadConfig(): Promise<void> {
    const isChosen = (config: { type?: string; uids?: (number | string)[] } | null) =>
      (config?.type ?? 'part') === 'part' && !!config?.uids?.some((uid) => isMe(Number(uid)))
    this.#isReporting = await readConfig('https_kpz_config', isChosen, false)
  }

  /**
   * Looks up the host of a URL. Further requests use the address until the application ends. Each host is looked up
   * once, but again after a failure.
   */
  async resolveIpWithHost(url: string): Promise<void> {
    const host = new URL(url).hostname
    if (this.#resolvedHosts.has(host)) return
    this.#resolvedHosts.add(host)
    const address = await hostResolver.getIp(host).catch((error) => {
      Logger.network('dns_resolve', `host=${host} resolve failed`, error)
      this.#resolvedHosts.delete(host)
    })
    if (!address) return
    Logger.network('dns_resolve', `KPZManager host=${host} ip=${address}`)
    if (this.#isReporting) {
      setTimeout(() => reportAddress(address).catch(() => {}), REPORT_AFTER)
      setTimeout(reportLog, LOG_AFTER)
    }
  }
}
export const kpzManager = new KPZManager()

const reportAddress = (address: string) =>
  client.shengwangCallBack('Analysis_IP', `ip: ${address}`, authenticationUIDProvider().value ?? 0)

async function reportLog(): Promise<void> {
  const { VomoLogger } = await import('#/utils/logger/vomo_write_log')
  await VomoLogger.uploadSome(LOGS_A_DAY, 'upload_log_set_kpz_count')
}
