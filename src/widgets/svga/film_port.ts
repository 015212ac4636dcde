/**
 * Opens an effect in a worker that draws it. `prepare` creates the view and sends its canvas to the worker. If
 * `prepare` fails, the worker closes the effect.
 */
export async function openInWorker<Info, Film>(
  worker: Worker,
  opening: object,
  prepare: (info: Info, port: FilmPort) => Promise<Film>,
): Promise<Film> {
  const port = openPort<Info>(worker, opening)
  try {
    return await prepare(await port.info, port)
  } catch (error) {
    port.close()
    throw error
  }
}

type FilmPort = ReturnType<typeof openPort>

/**
 * Opens a connection to the worker for one effect. The worker replies to each message: wait for the reply before you
 * send the next one.
 */
function openPort<Info>(worker: Worker, opening: object) {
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
