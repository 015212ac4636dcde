/** The line to a worker that draws one film. Each message is answered, before the next one is sent. */
export function openPort<Playbill>(worker: Worker, opening: object) {
  const { port1: port, port2 } = new MessageChannel()
  const answer = <T>() =>
    new Promise<T>((resolve, reject) => {
      port.onmessage = ({ data }) => (data.error ? reject(data.error) : resolve(data))
    })
  worker.postMessage(opening, [port2])
  const playbill = answer<Playbill>()
  let shown = -1
  return {
    playbill,
    /** Hands over what the film is drawn on. */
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
