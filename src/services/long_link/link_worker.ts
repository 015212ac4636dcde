// Runs the WebSocket of the long link in a worker. Messages that arrive while the page is busy are delivered together:
// a busy room gets hundreds of pushes a second, and on a slow phone an event for each would cost more than parsing it.

export type LinkCommand = readonly [address: string, protocol: string] | Uint8Array<ArrayBuffer> | 'taken'
export type LinkEvent =
  { type: 'open' } | { type: 'message'; data: Uint8Array } | { type: 'close'; code: number; reason: string }

/**
 * Maximum pause between two deliveries to the page, in milliseconds. The pause is 16 times as long as the last delivery
 * took, but never longer than this. There is none while `MOST_MESSAGES` or more are waiting.
 */
const LONGEST_PAUSE = 50
/**
 * Maximum number of messages per delivery, so that the page can render in between. If more than 128 wait, a quarter of
 * them is delivered at once.
 */
const MOST_MESSAGES = 32

let socket: WebSocket
const waiting: Uint8Array[] = []
/** Time of the last delivery. Undefined when the page is ready for the next one. */
let deliveredAt: number | undefined

const tell = (news: LinkEvent) => postMessage(news)

function deliver(most = Math.max(MOST_MESSAGES, waiting.length / 4)) {
  deliveredAt = undefined
  if (!waiting.length) return
  const messages = waiting.splice(0, most)
  const data = new Uint8Array(messages.reduce((size, { length }) => size + length, 0))
  let end = 0
  for (const message of messages) {
    data.set(message, end)
    end += message.length
  }
  tell({ type: 'message', data })
  deliveredAt = performance.now()
}

function open(address: string, protocol: string) {
  socket = new WebSocket(address, protocol)
  socket.binaryType = 'arraybuffer'
  socket.onopen = () => tell({ type: 'open' })
  socket.onmessage = ({ data }) => {
    waiting.push(new Uint8Array(data))
    if (deliveredAt === undefined) deliver()
  }
  socket.onclose = ({ code, reason }) => {
    deliver(waiting.length)
    tell({ type: 'close', code, reason })
  }
}

addEventListener('message', ({ data: order }: MessageEvent<LinkCommand>) => {
  if (order === 'taken') {
    const rest = waiting.length < MOST_MESSAGES ? Math.min(LONGEST_PAUSE, 16 * (performance.now() - deliveredAt!)) : 0
    setTimeout(deliver, rest)
  } else if (order instanceof Uint8Array) socket.send(order)
  else open(...order)
})
