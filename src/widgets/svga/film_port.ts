/**
 * Opens a connection to a worker that draws one film. The worker replies to each message. Wait for the reply before you
 * send the next one.
 */
export function openPort<Info>(worker: Worker, opening: object) {
  const { port1: port, port2 } = new MessageChannel()
  const answer = <T>() =>
    new Promise<T>((resolve, reject) => {
      port.onmessage = ({ data }) => (data.error ? reject(data.error) : resolve(data))
    })
  worker.postMessage(opening, [port2])
  const info = answer<Info>()
  let shown = -1
  return {
    info,
    /** Sends the canvas to draw on, and waits until the worker is ready. */
    async set(stage: unknown, transfer: Transferable[]): Promise<void> {
      port.postMessage(stage, transfer)
      await answer()
    },
    draw(frame: number): Promise<unknown> | undefined {
      if (frame === shown) return
      port.postMessage((shown = frame))
      return answer()
    },
    close(): void {
      port.postMessage(undefined)
      port.close()
    },
  }
}
