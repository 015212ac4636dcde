import { Logger } from './logger/logger'

export const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Ends after a time, if there is one, and in any case with the signal. */
export const waitUnlessAborted = (signal: AbortSignal, time?: number) =>
  new Promise<void>((end) => {
    if (signal.aborted) return end()
    const timer = time === undefined ? undefined : setTimeout(end, time)
    signal.addEventListener('abort', () => {
      clearTimeout(timer)
      end()
    })
  })

/** Settles when the phone finds a network again, or with the signal. */
export const untilOnline = (signal: AbortSignal) =>
  new Promise<unknown>((end) => {
    addEventListener('online', end, { signal })
    signal.addEventListener('abort', end)
  })

/** Aborts with the first of the signals. `AbortSignal.any` needs a newer web view. */
export function anySignal(...signals: readonly AbortSignal[]): AbortSignal {
  const first = new AbortController()
  for (const signal of signals) {
    const abort = () => first.abort(signal.reason)
    if (signal.aborted) abort()
    else signal.addEventListener('abort', abort, { signal: first.signal })
  }
  return first.signal
}

const answers = new Set<Promise<unknown>>()
/** How long what isn't urgent waits for answers, in milliseconds. */
const PATIENCE = 3000

/** Has what isn't urgent wait for this answer, since a view may need it. */
export function delayIdleWork<T>(answer: Promise<T>): Promise<T> {
  const end = () => answers.delete(answer)
  answers.add(answer)
  answer.then(end, end)
  return answer
}

/** Settles when the browser has nothing else to do, or after some time. Safari can't tell. */
export const idle = (timeout = 1000): Promise<void> =>
  new Promise((end) => {
    if (typeof requestIdleCallback === 'undefined') setTimeout(end, Math.min(timeout, 50))
    else requestIdleCallback(() => end(), { timeout })
  })

/** Settles when the view has its answers and has been drawn, and there is time for what isn't urgent. */
export async function whenIdle(): Promise<void> {
  await idle()
  if (!answers.size) return
  await Promise.race([Promise.allSettled(answers), wait(PATIENCE)])
  await idle()
}

/** The event of the window when code couldn't be loaded. Vite sends it for each failed `import()`. */
export const CODE_FAILED = 'vite:preloadError'

const FIRST_PAUSE = 2000
const LONGEST_PAUSE = 60_000

/** Retries a dynamic import until it succeeds: after 2 seconds, then ever more rarely, and when the network returns. */
export const retryImport = <T>(load: () => Promise<T>, pause = FIRST_PAUSE): Promise<T> =>
  load().catch(async (error) => {
    Logger.error('code_load_failed', 'fetched error', error)
    await untilOnline(AbortSignal.timeout(pause))
    return retryImport(load, Math.min(2 * pause, LONGEST_PAUSE))
  })

let last: Promise<unknown> = Promise.resolve()

/**
 * Fetches code that isn't urgent: one file after the other, and only while no view waits for a response. So a slow
 * network is free for what the user opens next.
 */
export function importWhenIdle<T>(load: () => Promise<T>): Promise<T> {
  const attempt = last.then(whenIdle).then(whenIdle).then(load) // twice, since responses lead to further requests
  last = attempt.catch(() => {})
  return attempt.catch(() => retryImport(load))
}

/** Fetches the code of a page that the next tap may open. If that fails, the page asks again. */
export function preloadPage({ load }: { load: () => Promise<unknown> }): void {
  whenIdle()
    .then(load)
    .catch(() => {})
}

/** Waits until a worker has loaded, which it says with its first message. */
export const workerReady = (worker: Worker): Promise<Worker> =>
  new Promise((resolve, reject) => {
    worker.onmessage = () => resolve(worker)
    worker.onerror = () => {
      dispatchEvent(new Event(CODE_FAILED))
      reject(new Error('A worker failed to load'))
    }
  })
