import { connectivity } from '#/platform/connectivity'
import { Notifier } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/** Whether there is a network. */
export class HasNetwork extends StateObject<boolean> {
  build(): boolean {
    this.onDispose(
      connectivity.listen((kind) => {
        Logger.network('connectivity_changed', kind)
        this.state = kind !== 'none'
      }),
    )
    return connectivity.isOnline()
  }
}
export const hasNetworkProvider = HasNetwork.provider('hasNetworkProvider', { ofPhone: true })

/** Whether nothing has come from the server for some time, although there may be a network. */
export const isCutOff = new Notifier(false)

/** For what is tried again and again: a request without a network would tell the user so, each time. */
export const ifOnline = <T>(ask: () => Promise<T>): Promise<T> =>
  hasNetworkProvider().state ? ask() : Promise.reject(new Error('no network'))
