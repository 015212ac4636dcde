// Holds the socket of a link apart from the page, and hands over together what came in the meantime.
// A busy room gets hundreds of pushes a second, each of which would cost the page more than reading it.

export type LinkOrder = readonly [address: string, protocol: string] | Uint8Array<ArrayBuffer> | 'close'
export type LinkNews =
  { type: 'open' | 'error' } | { type: 'message'; data: ArrayBuffer } | { type: 'close'; code: number; reason: string }

/** Milliseconds between two deliveries. */
const REST = 50

let socket: WebSocket | undefined
let waiting: Uint8Array[] = []
let rest: ReturnType<typeof setTimeout> | undefined

const tell = (news: LinkNews, owned: Transferable[] = []) => postMessage(news, { transfer: owned })

function deliver() {
  rest = undefined
  if (!waiting.length) return
  const data = new Uint8Array(waiting.reduce((size, { length }) => size + length, 0))
  let end = 0
  for (const message of waiting) {
    data.set(message, end)
    end += message.length
  }
  waiting = []
  tell({ type: 'message', data: data.buffer }, [data.buffer])
  rest = setTimeout(deliver, REST)
}

function open(address: string, protocol: string) {
  socket = new WebSocket(address, protocol)
  socket.binaryType = 'arraybuffer'
  socket.onopen = () => tell({ type: 'open' })
  socket.onerror = () => tell({ type: 'error' })
  socket.onmessage = ({ data }) => {
    waiting.push(new Uint8Array(data))
    if (!rest) deliver()
  }
  socket.onclose = ({ code, reason }) => {
    deliver()
    tell({ type: 'close', code, reason })
    close()
  }
}

addEventListener('message', ({ data: order }: MessageEvent<LinkOrder>) => {
  if (order === 'close') socket?.close()
  else if (order instanceof Uint8Array) socket?.send(order)
  else open(...order)
})
