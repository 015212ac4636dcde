import { connectivity } from '#/platform/connectivity'
import { HttpError } from '#/services/http/http_client'
import { Notifier } from '#/state/notifier'
import { AsyncStateObject, MissingDataError, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/** Interval at which failed loads are retried while the phone has a network, in milliseconds. */
const PAUSE = 10_000
/**
 * True if a retry may succeed: the server couldn't be reached, was busy, or has sent no data. False after a refusal.
 */
const isTemporary = (error: unknown) =>
  error instanceof MissingDataError || (error instanceof HttpError && error.isTemporary)
/** Loads all state objects and list pages again whose last load failed with a temporary error. */
export const retryFailed = () => AsyncStateObject.retryFailed(isTemporary)

/**
 * Whether the phone has a network. While it has one, loads that failed with a temporary error are retried every 10
 * seconds.
 */
export class HasNetwork extends StateObject<boolean> {
  build(): boolean {
    this.onDispose(
      connectivity.listen((kind) => {
        Logger.network('connectivity_changed', kind)
        this.state = kind !== 'none'
        if (this.state) retryFailed()
      }),
    )
    this.every(PAUSE, () => this.state && retryFailed())
    return connectivity.isOnline()
  }
}
export const hasNetworkProvider = HasNetwork.provider('hasNetworkProvider', { ofPhone: true })

/** True if there has been no connection for pushes from the server for 10 seconds, even if the phone has a network. */
export const isCutOff = new Notifier(false)
/** Notifies its listeners whenever a request gets a response from the server, even a refusal. */
export const serverReached = new Notifier<void>(undefined)

/** Calls `ask` if the phone has a network, and rejects otherwise. For requests that the caller retries in any case. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
