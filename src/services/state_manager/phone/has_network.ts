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
/** Loads all states again whose last load has failed for want of the server. */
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

/** Whether the server has been out of reach for a while, although the phone may have a network. */
export const isCutOff = new Notifier(false)
/** Announced after each successful request. */
export const serverReached = new Notifier<void>(undefined)

/** Calls `ask` only if there is a network. For requests that are repeated anyway. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
