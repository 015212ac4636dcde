// Holds the socket of a link apart from the page. What comes while the page is busy is handed over together: a busy room
// gets hundreds of pushes a second, each of which would cost a slow phone more than reading it.

export type LinkOrder = readonly [address: string, protocol: string] | Uint8Array<ArrayBuffer> | 'taken'
export type LinkNews =
  { type: 'open' } | { type: 'message'; data: Uint8Array } | { type: 'close'; code: number; reason: string }

/** Milliseconds between two deliveries, at most: sixteen times as long as the page took for the last one. */
const REST = 50
/** Messages that are handed over at once. When more wait, the page can draw between them; with many, a quarter goes. */
const MOST = 32

let socket: WebSocket
const waiting: Uint8Array[] = []
/** When the delivery was made from which the page still rests. */
let last: number | undefined

const tell = (news: LinkNews) => postMessage(news)

function deliver(most = Math.max(MOST, waiting.length / 4)) {
  last = undefined
  if (!waiting.length) return
  const messages = waiting.splice(0, most)
  const data = new Uint8Array(messages.reduce((size, { length }) => size + length, 0))
  let end = 0
  for (const message of messages) {
    data.set(message, end)
    end += message.length
  }
  tell({ type: 'message', data })
  last = performance.now()
}

function open(address: string, protocol: string) {
  socket = new WebSocket(address, protocol)
  socket.binaryType = 'arraybuffer'
  socket.onopen = () => tell({ type: 'open' })
  socket.onmessage = ({ data }) => {
    waiting.push(new Uint8Array(data))
    if (last === undefined) deliver()
  }
  socket.onclose = ({ code, reason }) => {
    deliver(waiting.length)
    tell({ type: 'close', code, reason })
  }
}

addEventListener('message', ({ data: order }: MessageEvent<LinkOrder>) => {
  if (order === 'taken') {
    const rest = waiting.length < MOST ? Math.min(REST, 16 * (performance.now() - last!)) : 0
    setTimeout(deliver, rest)
  } else if (order instanceof Uint8Array) socket.send(order)
  else open(...order)
})
