import { Logger } from './logger/logger'

export const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Resolves after `time` milliseconds, if given, or as soon as the signal aborts. */
export const waitUnlessAborted = (signal: AbortSignal, time?: number) =>
  new Promise<void>((resolve) => {
    if (signal.aborted) return resolve()
    const end = () => {
      clearTimeout(timer)
      signal.removeEventListener('abort', end)
      resolve()
    }
    const timer = time === undefined ? undefined : setTimeout(end, time)
    signal.addEventListener('abort', end)
  })

/**
 * Resolves when the phone goes online after being offline, or when the signal aborts. Keeps waiting if it is online
 * now.
 */
export const untilOnline = (signal: AbortSignal) =>
  new Promise<unknown>((end) => {
    addEventListener('online', end, { signal })
    signal.addEventListener('abort', end)
  })

/** Returns a signal that aborts with the first of the given signals. Older web views lack `AbortSignal.any`. */
export function anySignal(...signals: readonly AbortSignal[]): AbortSignal {
  const first = new AbortController()
  for (const signal of signals) {
    const abort = () => first.abort(signal.reason)
    if (signal.aborted) abort()
    else signal.addEventListener('abort', abort, { signal: first.signal })
  }
  return first.signal
}

const pendingResponses = new Set<Promise<unknown>>()
/** The longest time that `whenIdle` waits for responses, in milliseconds. */
const MAX_WAIT = 3000

/** Makes `whenIdle` wait for this response, since the view on the screen may need it. Returns the same promise. */
export function delayIdleWork<T>(answer: Promise<T>): Promise<T> {
  const end = () => pendingResponses.delete(answer)
  pendingResponses.add(answer)
  answer.then(end, end)
  return answer
}

/**
 * Resolves when the browser is idle, or after `timeout` milliseconds. Safari can't report this, so there it waits for
 * at most 50 ms.
 */
export const idle = (timeout = 1000): Promise<void> =>
  new Promise((end) => {
    if (typeof requestIdleCallback === 'undefined') setTimeout(end, Math.min(timeout, 50))
    else requestIdleCallback(() => end(), { timeout })
  })

/**
 * Resolves when no request is in flight and the browser is idle. Responses can lead to further requests: it waits for
 * those, too, but for no longer than 3 seconds in total.
 */
export async function whenIdle(): Promise<void> {
  const end = performance.now() + MAX_WAIT
  await idle()
  for (let left = MAX_WAIT; pendingResponses.size && left > 0; left = end - performance.now()) {
    await Promise.race([Promise.allSettled(pendingResponses), wait(left)])
    await idle()
  }
}

/** The event that Vite dispatches on the window after a failed `import()`. We dispatch it for workers, too. */
export const CODE_FAILED = 'vite:preloadError'

const FIRST_PAUSE = 2000
const LONGEST_PAUSE = 60_000

/**
 * Retries a dynamic import until it succeeds: after 2 seconds, then at longer and longer intervals of up to a minute,
 * and at once when the network returns.
 */
export const retryImport = <T>(load: () => Promise<T>, pause = FIRST_PAUSE): Promise<T> =>
  load().catch(async (error) => {
    Logger.error('code_load_failed', 'A dynamic import failed and will be retried', error)
    await untilOnline(AbortSignal.timeout(pause))
    return retryImport(load, Math.min(2 * pause, LONGEST_PAUSE))
  })

let last: Promise<unknown> = Promise.resolve()

/**
 * Loads code that isn't urgent, one file after the other. Each waits up to 3 seconds for running requests, so that a
 * slow network is free for what the user opens next. Retries until it succeeds.
 */
export function importWhenIdle<T>(load: () => Promise<T>): Promise<T> {
  const attempt = last.then(whenIdle).then(load)
  last = attempt.catch(() => {})
  return attempt.catch(() => retryImport(load))
}

/** Loads the code of a page that the user may open next. Ignores a failure, since opening the page loads it again. */
export function preloadPage({ load }: { load: () => Promise<unknown> }): void {
  whenIdle()
    .then(load)
    .catch(() => {})
}

/** Resolves when a worker has loaded: our workers send their first message then. Rejects if it can't be loaded. */
export const workerReady = (worker: Worker): Promise<Worker> =>
  new Promise((resolve, reject) => {
    worker.onmessage = () => resolve(worker)
    worker.onerror = () => {
      dispatchEvent(new Event(CODE_FAILED))
      reject(new Error('A worker failed to load'))
    }
  })
