/** Wraps a task so that parallel calls with the same key share one run. */
export function shareInFlight<T>(task: (key: string) => Promise<T>): (key: string) => Promise<T> {
  const running = new Map<string, Promise<T>>()
  return (key) => {
    const run = running.get(key) ?? task(key).finally(() => running.delete(key))
    running.set(key, run)
    return run
  }
}

/**
 * Wraps a task that runs at the first call and whose result is cached. It runs again after a failure, or when `isLost`
 * says that the cached result can't be used any more.
 */
export function memoizeAsync<T>(
  task: () => Promise<T>,
  isLost: (result: T) => boolean = () => false,
): () => Promise<T> {
  let run: Promise<T> | undefined
  return async function get(): Promise<T> {
    const current = (run ??= task())
    const forget = () => {
      if (run === current) run = undefined
    }
    const result = await current.catch((error) => {
      forget()
      throw error
    })
    if (!isLost(result)) return result
    forget()
    return get()
  }
}

/** Creates a queue that runs tasks one after the other. A failed task doesn't stop the next ones. */
export function makeTaskQueue(): <T>(task: () => Promise<T>) => Promise<T> {
  let last: Promise<unknown> = Promise.resolve()
  return (task) => {
    const run = last.then(task)
    last = run.catch(() => {})
    return run
  }
}

/** Wraps a task so that it never runs twice at the same time. All calls during a run share one more run after it. */
export function coalescing(task: () => Promise<void>): () => Promise<void> {
  const run = makeTaskQueue()
  let next: Promise<void> | undefined
  return () =>
    (next ??= run(() => {
      next = undefined
      return task()
    }))
}
