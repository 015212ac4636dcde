import { hostResolver } from '#/platform/host_resolver'
import { client } from '#/services/api/common/client'
import { readConfig } from '#/services/api/config_api'
import { authenticationUIDProvider, isMe } from '#/services/state_manager/authentication_state'
import { Logger } from '#/utils/logger/logger'

/** Delay between finding a server's IP address and reporting it to the server, in milliseconds. */
const REPORT_AFTER = 20_000
/** Delay between finding a server's IP address and uploading the log, in milliseconds. */
const LOG_AFTER = 120_000
const LOGS_A_DAY = 2

/** Finds the IP address of a server by public DNS servers, for when the phone's own DNS fails. */
export class KPZManager {
  #isReporting = false
  readonly #resolvedHosts = new Set<string>()

  /**
   * Loads whether this user's phone reports the IP addresses that it finds. The remote configuration lists such users.
   */
  async loadConfig(): Promise<void> {
    const isChosen = (config: { type?: string; uids?: (number | string)[] } | null) =>
      (config?.type ?? 'part') === 'part' && !!config?.uids?.some((uid) => isMe(Number(uid)))
    this.#isReporting = await readConfig('https_kpz_config', isChosen, false)
  }

  /**
   * Looks up the IP address of a URL's host, which later requests use until the application ends. Does nothing if that
   * has succeeded before or is in progress. Never rejects: after a failure, the next call tries again.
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
