// Holds the socket of a link apart from the page, and hands over together what came in the meantime.
// A busy room gets hundreds of pushes a second, each of which would cost the page more than reading it.

export type LinkOrder = readonly [address: string, protocol: string] | Uint8Array<ArrayBuffer>
export type LinkNews =
  { type: 'open' } | { type: 'message'; data: Uint8Array } | { type: 'close'; code: number; reason: string }

/** Milliseconds between two deliveries. */
const REST = 50

let socket: WebSocket
let waiting: Uint8Array[] = []
let rest: ReturnType<typeof setTimeout> | undefined

const tell = (news: LinkNews) => postMessage(news)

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
  tell({ type: 'message', data })
  rest = setTimeout(deliver, REST)
}

function open(address: string, protocol: string) {
  socket = new WebSocket(address, protocol)
  socket.binaryType = 'arraybuffer'
  socket.onopen = () => tell({ type: 'open' })
  socket.onmessage = ({ data }) => {
    waiting.push(new Uint8Array(data))
    if (!rest) deliver()
  }
  socket.onclose = ({ code, reason }) => {
    deliver()
    tell({ type: 'close', code, reason })
  }
}

addEventListener('message', ({ data: order }: MessageEvent<LinkOrder>) => {
  if (order instanceof Uint8Array) socket.send(order)
  else open(...order)
})
