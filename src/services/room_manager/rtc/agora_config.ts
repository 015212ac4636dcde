import { waitUnlessAborted } from '#/utils/wait'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'

export type Retried = 'joinRoom' | 'leaveRoom' | 'stopPublish'
type AgoraConfig = Record<`${Retried}Fail`, boolean> & Record<`${Retried}${'MaxAttempts' | 'RetryIntervalMs'}`, number>

/**
 * Number of attempts and their interval for operations of the voice connection. `…Fail` makes an operation fail, for
 * tests. Developers can change all this at run time.
 */
export const agoraConfig: AgoraConfig = {
  stopPublishFail: false,
  stopPublishMaxAttempts: 3,
  stopPublishRetryIntervalMs: 4000,
  joinRoomFail: false,
  joinRoomMaxAttempts: 3,
  joinRoomRetryIntervalMs: 4000,
  leaveRoomFail: false,
  leaveRoomMaxAttempts: 3,
  leaveRoomRetryIntervalMs: 4000,
}

/**
 * Tries an operation until `isDone` returns true, the attempts are used up, or the signal aborts. It never rejects, so
 * the caller must check the result.
 */
export async function retryOperation(
  operation: Retried,
  signal: AbortSignal,
  attempt: () => Promise<unknown>,
  isDone: () => boolean,
): Promise<void> {
  for (let left = agoraConfig[`${operation}MaxAttempts`]; left > 0 && !signal.aborted; left--) {
    try {
      if (agoraConfig[`${operation}Fail`]) throw new Error(`${operation} error`)
      await attempt()
    } catch (error) {
      if (signal.aborted) return
      agoraDebugPanelAdapter.network('rtc_engine_error', `${operation} error`, error)
    }
    if (isDone()) return
    await waitUnlessAborted(signal, agoraConfig[`${operation}RetryIntervalMs`])
    if (isDone()) return
  }
}

/** Returns the result of `work`. Rejects if it takes more than 6 seconds or the signal aborts. */
export const withinTimeout = <T>(work: Promise<T>, signal: AbortSignal): Promise<T> =>
  Promise.race([
    work,
    waitUnlessAborted(signal, 6000).then(() => {
      throw new Error('timeout')
    }),
  ])
