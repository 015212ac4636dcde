import { OfflineError } from '#/services/http/http_client'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { isKnownFailure } from '#/utils/report_failure'
import { waitUnlessAborted } from '#/utils/wait'

const REFUSALS = 3
/**
 * Repeats a query every second until it succeeds, or until the server has refused it three times. Waits while the phone
 * is offline. Rejects when the user signs out.
 */
export async function retryUntilAnswered<T>(ask: () => Promise<T>): Promise<T> {
  const signal = loginSignal()
  for (let refusals = 0; ; ) {
    while (!signal.aborted && !hasNetworkProvider().state) await waitUnlessAborted(signal, 1000)
    signal.throwIfAborted()
    try {
      return await ask()
    } catch (error) {
      if (isKnownFailure(error) && !(error instanceof OfflineError) && ++refusals === REFUSALS) throw error
    }
    await waitUnlessAborted(signal, 1000)
  }
}
