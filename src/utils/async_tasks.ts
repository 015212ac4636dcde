/** A task that runs once for all who ask for the same key while it runs. */
export function shareInFlight<T>(task: (key: string) => Promise<T>): (key: string) => Promise<T> {
  const running = new Map<string, Promise<T>>()
  return (key) => {
    const run = running.get(key) ?? task(key).finally(() => running.delete(key))
    running.set(key, run)
    return run
  }
}

/** A task that runs at the first call and keeps its result. It runs again after a failure, or when the result is lost. */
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

/** Has tasks run one after the other, whether or not those before them fail. */
export function makeTaskQueue(): <T>(task: () => Promise<T>) => Promise<T> {
  let last: Promise<unknown> = Promise.resolve()
  return (task) => {
    const run = last.then(task)
    last = run.catch(() => {})
    return run
  }
}

/** Runs a task for one call at a time. All calls that come during a run share a single run after it. */
export function coalescing(task: () => Promise<void>): () => Promise<void> {
  const run = makeTaskQueue()
  let next: Promise<void> | undefined
  return () =>
    (next ??= run(() => {
      next = undefined
      return task()
    }))
}
