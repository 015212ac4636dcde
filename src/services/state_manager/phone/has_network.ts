import { connectivity } from '#/platform/connectivity'
import { HttpError } from '#/services/http/http_client'
import { Notifier } from '#/state/notifier'
import { AsyncStateObject, MissingDataError, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/** Milliseconds between retries of failed loads. */
const PAUSE = 10_000
/** Whether a retry may help. It doesn't after a refusal, or if the phone lacks a feature. */
const isTemporary = (error: unknown) =>
  error instanceof MissingDataError || (error instanceof HttpError && error.isTemporary)
/** Loads all state objects again whose last load failed with a temporary error. */
export const retryFailed = () => AsyncStateObject.retryFailed(isTemporary)

/** Whether the phone has a network. While it has one, failed loads are retried. */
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

/** True if the server hasn't been reachable for a while. The phone may have a network all the same. */
export const isCutOff = new Notifier(false)
/** Notifies its listeners after each successful request. */
export const serverReached = new Notifier<void>(undefined)

/** Calls `ask` if the phone has a network, and rejects otherwise. For requests that the caller retries in any case. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
