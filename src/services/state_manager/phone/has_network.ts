import { connectivity } from '#/platform/connectivity'
import { HttpError } from '#/services/http/http_client'
import { Notifier } from '#/state/notifier'
import { AsyncStateObject, NoAnswer, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/** Milliseconds after which what couldn't be had on a bad line is asked for again. */
const PAUSE = 10_000
/** A refusal would come again, and so would what the phone can't do. */
const isPassing = (error: unknown) => error instanceof NoAnswer || (error instanceof HttpError && error.isPassing)
/** Asks again for what couldn't be had, on whichever page. */
export const retryFailed = () => AsyncStateObject.retryFailed(isPassing)

/** Whether there is a network. While there is one, nothing that has failed for want of the server is given up. */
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

/** Whether nothing has come from the server for some time, although there may be a network. */
export const isCutOff = new Notifier(false)
/** Announced after each successful request. */
export const serverReached = new Notifier<void>(undefined)

/** For what is tried again and again: a request without a network would tell the user so, each time. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
