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
import { Logger } from '#/utils/logger/logger'
import { VomoPingUtils } from '#/utils/logger/ping_utils'
import { retryDelayFor } from '#/utils/retry_delay'
import { workerSocket } from './link_socket'
import { toSecureUrl } from './to_secure_url'
import { vomoLongLinkDebugService } from './vomo_long_link_debug_service'

/** Milliseconds that each question for an address or a token may take: without the answer every room is deaf. */
const PATIENCE = 8000
/** Milliseconds without a connection after which the user is told that what he sees may be old. */
const SILENCE = 10_000

/** The connection over which the server pushes to the signed-in user. Its state is the client while that is connected. */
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
      this.#watchSilence()
    }
    const end = hasNetworkProvider().listen((hasNetwork) => {
      if (!hasNetwork) return
      this.hurry()
      this.#attempt = 0 // the first attempt often comes too early, and those before it had no chance
    })
    this.onDispose(end)
    return null
  }

  /** Makes an attempt now, when one is waiting. If it fails, the next comes no later for it. */
  hurry(): void {
    this.#retry?.()
  }

  /** Until the next connection, a phone with a network may still be cut off from the server. */
  #watchSilence(): void {
    let end = this.after(SILENCE, () => (isCutOff.state = true))
    this.onDispose(
      this.listen((client) => {
        end()
        isCutOff.state = false
        if (client) retryFailed()
        else end = this.after(SILENCE, () => (isCutOff.state = true))
      }),
    )
    this.onDispose(() => (isCutOff.state = false))
    this.onDispose(serverReached.listen(() => isCutOff.state && this.hurry()))
  }

  async #open(): Promise<void> {
    const isLatest = this.latest()
    try {
      const [{ Centrifuge }, address] = await Promise.all([
        import('centrifuge/build/protobuf'),
        withTimeout(PATIENCE, ConfigApi.getLongLinkUrl()),
      ])
      const options = {
        ...(await this.#socket(address)),
        getToken: () => ifOnline(() => withTimeout(PATIENCE, TokenApi.getLongLinkToken())),
        timeout: 10_000,
      }
      if (!isLatest()) return
      vomoLongLinkDebugService.setStatus({ currentUrl: toSecureUrl(address) })
      this.#connect(new Centrifuge(toSecureUrl(address), options))
    } catch (error) {
      if (isLatest()) this.#tryAgain(() => void this.#open(), error)
    }
  }

  /** The web view finds a server only by the phone's name service, so each second try again is the phone's own. */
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
      client.setToken('') // asks for a new one: the server may have refused this
      client.connect()
    }
    client.on('connected', () => {
      Logger.network('long_link_connection', `connected first=${this.#isFirst}`)
      if (!this.#isFirst) void RoomApi.roomReconnectReport(roomManagerProvider().currentRoomID)
      this.#isFirst = false
      this.#attempt = 0
      vomoLongLinkDebugService.update({ nextReconnectAt: undefined })
      client.setToken('') // has the next connection ask for a new one
      this.state = client
    })
    client.on('state', ({ newState }) => {
      vomoLongLinkDebugService.setStatus({ connectionStatus: newState })
      if (newState !== 'connected') this.state = null
    })
    // Without a code it was us. Even a server that wants no other connection gets one, later: nobody may sit in a deaf room.
    client.on('disconnected', ({ code, reason }) => {
      if (code) this.#tryAgain(reconnect, reason)
    })
    client.on('error', ({ error }) => {
      if (client.state !== 'connecting') return
      client.disconnect()
      this.#tryAgain(isNative ? () => void this.#open() : reconnect, error)
    })
    this.onDispose(() => client.disconnect())
    client.connect()
  }

  #tryAgain(connect: () => void, reason: unknown): void {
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
