import { hostResolver } from '#/platform/host_resolver'
import { client } from '#/services/api/common/client'
import { readConfig } from '#/services/api/config_api'
import { authenticationUIDProvider, isMe } from '#/services/state_manager/authentication_state'
import { Logger } from '#/utils/logger/logger'

/** Milliseconds. */
const REPORT_AFTER = 20_000
const LOG_AFTER = 120_000
const LOGS_A_DAY = 2

/** Has servers found past the phone's own name service, once their names have led nowhere. */
export class KPZManager {
  #isReporting = false
  readonly #resolvedHosts = new Set<string>()

  /** Has this phone report the addresses that it finds, if the server chose its user for that. */
  async loadConfig(): Promise<void> {
    const isChosen = (config: { type?: string; uids?: (number | string)[] } | null) =>
      (config?.type ?? 'part') === 'part' && !!config?.uids?.some((uid) => isMe(Number(uid)))
    this.#isReporting = await readConfig('https_kpz_config', isChosen, false)
  }

  /** Looks up the server of an address, from then on in this run. What isn't found is looked up again the next time. */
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
