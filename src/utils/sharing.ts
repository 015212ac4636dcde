/** A task that runs once for all who ask for the same key while it runs. */
export function sharing<T>(task: (key: string) => Promise<T>): (key: string) => Promise<T> {
  const running = new Map<string, Promise<T>>()
  return (key) => {
    const run = running.get(key) ?? task(key).finally(() => running.delete(key))
    running.set(key, run)
    return run
  }
}

/** A task that runs at the first call and keeps its result. After a failure the next call runs it again. */
export function lasting<T>(task: () => Promise<T>): () => Promise<T> {
  let result: Promise<T> | undefined
  const forget = (error: unknown) => {
    result = undefined
    throw error
  }
  return () => (result ??= task().catch(forget))
}

/** Waits until a worker has loaded, which it says with its first message. */
export const started = (worker: Worker): Promise<Worker> =>
  new Promise((resolve, reject) => {
    worker.onmessage = () => resolve(worker)
    worker.onerror = () => reject(new Error('A worker failed to load'))
  })
