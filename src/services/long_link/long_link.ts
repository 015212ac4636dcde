import type { Centrifuge } from 'centrifuge/build/protobuf'
import { isNative } from '#/platform/native'
import { ConfigApi } from '#/services/api/config_api'
import { withTimeout } from '#/services/api/endpoint'
import { RoomApi } from '#/services/api/room_api'
import { TokenApi } from '#/services/api/token_api'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import {
  hasNetworkProvider,
  ifOnline,
  isCutOff,
  retryFailed,
  serverReached,
} from '#/services/state_manager/phone/has_network'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { memoizeAsync } from '#/utils/async_tasks'
import { Logger } from '#/utils/logger/logger'
import { VomoPingUtils } from '#/utils/logger/ping_utils'
import { retryDelayFor } from '#/utils/retry_delay'
import { retryImport } from '#/utils/wait'
import { workerSocket } from './link_socket'
import { toSecureUrl } from './to_secure_url'
import { vomoLongLinkDebugService } from './vomo_long_link_debug_service'

/** Timeout for requesting the address or a token, in milliseconds. It is short, since no pushes arrive until then. */
const REQUEST_TIMEOUT = 8000
/** Time without a connection, in milliseconds, after which the user is warned that the page may be out of date. */
const WARN_AFTER = 10_000
/**
 * If a timer of one second takes longer than this, in milliseconds, the device has slept. It can't be shorter, since
 * browsers delay the timers of hidden windows by up to a minute.
 */
const SLEEP = 90_000

/** Loads the code of the client. Retries by itself, so that a failure doesn't cause further requests to the server. */
const loadClientCode = memoizeAsync(() => retryImport(() => import('centrifuge/build/protobuf')))

/**
 * The long link: the connection over which the server sends pushes to the signed-in user. Its state is the client while
 * that is connected, otherwise null.
 */
export class LongLink extends StateObject<Centrifuge | null> {
  #attempt = 0
  #isFirst = true
  #retry: (() => void) | undefined

  build(): Centrifuge | null {
    this.#attempt = 0
    this.#isFirst = true
    this.#retry = undefined
    if (this.watch(authenticationUIDProvider()).value) {
      void this.#open()
      this.#watchConnection()
      this.#watchSleep()
    }
    const end = hasNetworkProvider().listen((hasNetwork) => {
      if (!hasNetwork) return
      this.retryNow()
      this.#attempt = 0 // the attempts so far had no network, and the one just made may be too early
    })
    this.onDispose(end)
    return null
  }

  /** If a retry of the connection is scheduled, makes it now. If it fails, the next delay doesn't grow. */
  retryNow(): void {
    this.#retry?.()
  }

  /**
   * Sets `isCutOff` after 10 seconds without a connection to the server, even if the phone has a network. Once
   * connected, resets it and loads states again whose last load had a temporary error.
   */
  #watchConnection(): void {
    let end = this.after(WARN_AFTER, () => (isCutOff.state = true))
    this.onDispose(
      this.listen((client) => {
        end()
        isCutOff.state = false
        if (client) retryFailed()
        else end = this.after(WARN_AFTER, () => (isCutOff.state = true))
      }),
    )
    this.onDispose(() => (isCutOff.state = false))
    this.onDispose(serverReached.listen(() => isCutOff.state && this.retryNow()))
  }

  /**
   * Connects again after the device has slept. By then, the server has closed the connection. The device may not notice
   * that, and would wait for pushes in vain.
   */
  #watchSleep(): void {
    const start = Date.now()
    this.after(1000, () => {
      this.#watchSleep()
      if (Date.now() - start < SLEEP) return
      const client = this.state
      client?.disconnect()
      client?.connect()
      this.retryNow()
    })
  }

  async #open(): Promise<void> {
    const isLatest = this.latest()
    try {
      const [{ Centrifuge }, address] = await Promise.all([
        loadClientCode(),
        withTimeout(REQUEST_TIMEOUT, ConfigApi.getLongLinkUrl()),
      ])
      const options = {
        ...(await this.#socket(address)),
        getToken: () => ifOnline(() => withTimeout(REQUEST_TIMEOUT, TokenApi.getLongLinkToken())),
        timeout: 10_000,
        // A lost connection is opened again after one to two times this delay, so after 0.25 to 2.5 seconds. Otherwise,
        // all clients would return at the same moment when a server has dropped them.
        minReconnectDelay: 250 + 1000 * Math.random(),
      }
      if (!isLatest()) return
      vomoLongLinkDebugService.setStatus({ currentUrl: toSecureUrl(address) })
      this.#connect(new Centrifuge(toSecureUrl(address), options))
    } catch (error) {
      if (isLatest()) this.#retryLater(() => void this.#open(), error)
    }
  }

  /**
   * Returns the options that choose the kind of socket. The web view finds servers only through the phone's DNS, which
   * may fail. So in the phone app, every second retry uses a native socket, which also tries public DNS servers.
   */
  async #socket(address: string) {
    if (!isNative || !this.#attempt || this.#attempt % 2) return workerSocket
    const [{ kpzManager }, { PhoneSocket }] = await Promise.all([
      import('#/services/http/kpz_manager'),
      import('#/platform/phone_network'),
    ])
    await kpzManager.resolveIpWithHost(address)
    return { websocket: PhoneSocket }
  }

  #connect(client: Centrifuge): void {
    const reconnect = () => {
      client.setToken('') // requests a new token, since the server may have refused this one
      client.connect()
    }
    client.on('connected', () => {
      Logger.network('long_link_connection', `connected first=${this.#isFirst}`)
      if (!this.#isFirst) void RoomApi.roomReconnectReport(roomManagerProvider().currentRoomID)
      this.#isFirst = false
      this.#attempt = 0
      vomoLongLinkDebugService.update({ nextReconnectAt: undefined })
      client.setToken('') // the next connection requests a new token
      this.state = client
    })
    client.on('state', ({ newState }) => {
      vomoLongLinkDebugService.setStatus({ connectionStatus: newState })
      if (newState !== 'connected') this.state = null
    })
    // Code 0 means that the app has disconnected. After any other code it reconnects, even if the server has asked not
    // to: otherwise the user would get no more pushes.
    client.on('disconnected', ({ code, reason }) => {
      if (code) this.#retryLater(reconnect, reason)
    })
    client.on('error', ({ error }) => {
      if (client.state !== 'connecting') return
      client.disconnect()
      this.#retryLater(isNative ? () => void this.#open() : reconnect, error)
    })
    this.onDispose(() => client.disconnect())
    client.connect()
  }

  #retryLater(connect: () => void, reason: unknown): void {
    const retry = () => {
      end()
      this.#retry = undefined
      connect()
    }
    const delay = retryDelayFor(++this.#attempt)
    const end: Unsubscribe = this.after(delay, retry)
    this.#retry = () => {
      this.#attempt--
      retry()
    }
    Logger.network('response_error', `LongLink error, retryTime=${this.#attempt}`, reason)
    vomoLongLinkDebugService.recordError('reconnecting', reason)
    vomoLongLinkDebugService.setStatus({ connectionStatus: 'reconnecting' })
    vomoLongLinkDebugService.update({
      reconnectCount: this.#attempt,
      nextReconnectAt: new Date(Date.now() + delay),
    })
    void VomoPingUtils.ping('long_link_manager_connecting')
  }
}
export const longLinkProvider = LongLink.provider('longLinkProvider')
