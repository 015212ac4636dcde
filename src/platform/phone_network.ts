/** A piece of an answer. */
interface Piece {
  readonly status: number
  readonly headers: Record<string, string>
  /** In base 64. */
  readonly bytes: string
  readonly isLast: boolean
}

const written = async (body: BodyInit) => {
  const bytes = new Uint8Array(await new Response(body).arrayBuffer())
  let text = ''
  for (let i = 0; i < bytes.length; i += 0x8000) text += String.fromCharCode(...bytes.subarray(i, i + 0x8000))
  return btoa(text)
}
const read = (bytes: string) => Uint8Array.from(atob(bytes), (letter) => letter.charCodeAt(0))

/** No answer takes a header with other letters, like the Arabic name of a file. */
const isPlain = (header: string) => !/[^\0-\xff]/.test(header)

/** A server for applications allows no web page, and the web view is one. So the phone itself sends. */
export async function fetchByPhone(address: string | URL, init: RequestInit = {}) {
  if (!/^https?:/.test(`${address}`)) return fetch(address, init) // a file of the page
  const { method, headers, body, signal } = init
  const options = {
    url: `${address}`,
    method: method ?? 'GET',
    headers: Object.fromEntries(new Headers(headers)),
    body: body ? await written(body) : '',
  }
  signal?.throwIfAborted()
  return new Promise<Response>((resolve, reject) => {
    let pieces: ReadableStreamDefaultController<Uint8Array> | undefined
    let isOver = false
    const end = (act: () => void) => {
      if (!isOver) act()
      isOver = true
    }
    const fail = (reason: unknown) =>
      end(() => {
        pieces?.error(reason)
        reject(reason) // too late once there is an answer
      })
    signal?.addEventListener('abort', () => fail(signal.reason), { once: true })
    const take = ({ status, headers, bytes, isLast }: Piece) => {
      if (!pieces) {
        const answer = new ReadableStream<Uint8Array>({ start: (controller) => void (pieces = controller) })
        const init = { status, headers: Object.entries(headers).filter(([, value]) => isPlain(value)) }
        resolve(new Response([204, 205, 304].includes(status) ? null : answer, init))
      }
      pieces!.enqueue(read(bytes))
      if (isLast) end(() => pieces!.close())
    }
    window.Capacitor!.nativeCallback<Piece>('VomoNetwork', 'request', options, (piece, error) => {
      if (isOver) return
      try {
        if (!piece) throw error
        take(piece)
      } catch (reason) {
        fail(reason)
      }
    })
  })
}
