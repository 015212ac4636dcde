import { hostResolver } from '#/platform/host_resolver'
import { client } from '#/services/api/common/client'
import { readConfig } from '#/services/api/config_api'
import { authenticationUIDProvider, isMe } from '#/services/state_manager/authentication_state'
import { Logger } from '#/utils/logger/logger'

/** Milliseconds. */
const REPORT_AFTER = 20_000
const LOG_AFTER = 120_000
const LOGS_A_DAY = 2

/** Reaches servers by address, once the phone has failed to reach them by name. */
export class KPZManager {
  #isTriggered = false
  #isReporting = false
  #addresses = new Map<string, string>()

  /** Has this phone report the addresses that it finds, if the server chose its user for that. */
  async loadConfig(): Promise<void> {
    const isChosen = (config: { type?: string; uids?: (number | string)[] } | null) =>
      (config?.type ?? 'part') === 'part' && !!config?.uids?.some((uid) => isMe(Number(uid)))
    this.#isReporting = await readConfig('https_kpz_config', isChosen, false)
  }

  /** From now on in this run requests go to the server's address as soon as it is known. */
  trigger(baseUrl: string): void {
    this.#isTriggered = true
    void this.resolveIpWithHost(baseUrl)
  }

  /** The base address with the server's address in place of its name. */
  replace(baseUrl: string): string {
    const address = this.#isTriggered && this.#addresses.get(new URL(baseUrl).hostname)
    return address ? Object.assign(new URL(baseUrl), { hostname: address }).href : baseUrl
  }

  /** The address of a server; empty when there is none. Each is looked up once. */
  async resolveIpWithHost(url: string): Promise<string> {
    const host = new URL(url).hostname
    const known = this.#addresses.get(host)
    if (known !== undefined) return known
    const address = await hostResolver.getIp(host).catch((error) => {
      Logger.network('dns_resolve', `host=${host} resolve failed`, error)
      return ''
    })
    this.#addresses.set(host, address)
    Logger.network('dns_resolve', `KPZManager host=${host} ip=${address}`)
    if (this.#isReporting) {
      setTimeout(() => reportAddress(address).catch(() => {}), REPORT_AFTER)
      setTimeout(reportLog, LOG_AFTER)
    }
    return address
  }
}
export const kpzManager = new KPZManager()

const reportAddress = (address: string) =>
  client.shengwangCallBack('Analysis_IP', `ip: ${address}`, authenticationUIDProvider().value ?? 0)

async function reportLog(): Promise<void> {
  const { VomoLogger } = await import('#/utils/logger/vomo_write_log')
  await VomoLogger.uploadSome(LOGS_A_DAY, 'upload_log_set_kpz_count')
}
