/** A task that runs once for all who ask for the same key while it runs. */
export function sharing<T>(task: (key: string) => Promise<T>): (key: string) => Promise<T> {
  const running = new Map<string, Promise<T>>()
  return (key) => {
    const run = running.get(key) ?? task(key).finally(() => running.delete(key))
    running.set(key, run)
    return run
  }
}
