// Holds the socket of a link apart from the page. What comes while the page is busy is handed over together: a busy room
// gets hundreds of pushes a second, each of which would cost a slow phone more than reading it.

export type LinkOrder = readonly [address: string, protocol: string] | Uint8Array<ArrayBuffer> | 'taken'
export type LinkNews =
  { type: 'open' } | { type: 'message'; data: Uint8Array } | { type: 'close'; code: number; reason: string }

/** Milliseconds between two deliveries, at most: sixteen times as long as the page took for the last one. */
const REST = 50

let socket: WebSocket
let waiting: Uint8Array[] = []
/** When the delivery was made from which the page still rests. */
let last: number | undefined

const tell = (news: LinkNews) => postMessage(news)

function deliver() {
  last = undefined
  if (!waiting.length) return
  const data = new Uint8Array(waiting.reduce((size, { length }) => size + length, 0))
  let end = 0
  for (const message of waiting) {
    data.set(message, end)
    end += message.length
  }
  waiting = []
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
    deliver()
    tell({ type: 'close', code, reason })
  }
}

addEventListener('message', ({ data: order }: MessageEvent<LinkOrder>) => {
  if (order === 'taken') setTimeout(deliver, Math.min(REST, 16 * (performance.now() - last!)))
  else if (order instanceof Uint8Array) socket.send(order)
  else open(...order)
})
