/** A part of a response. Each part has the status and the headers again. */
interface Piece {
  readonly status: number
  readonly headers: Record<string, string>
  /** Part of the body, encoded in base 64. */
  readonly bytes: string
  readonly isLast: boolean
}

/** Size of the parts in which a request body is passed to the native code, in bytes. */
const PIECE = 1 << 20

function toBase64(bytes: Uint8Array): string {
  let text = ''
  for (let i = 0; i < bytes.length; i += 0x8000) text += String.fromCharCode(...bytes.subarray(i, i + 0x8000))
  return btoa(text)
}
const bytesOf = async (body: Blob) => new Uint8Array(await body.arrayBuffer())
const callPlugin = (method: string, options: object) => window.Capacitor!.nativePromise('VomoNetwork', method, options)

/**
 * Passes a request body to the native code in parts, except for the last part. Returns that one in base 64, to be
 * passed together with the request.
 */
async function storeBody(id: string, body: BodyInit, signal: AbortSignal | null | undefined): Promise<string> {
  const all = body instanceof Blob ? body : await new Response(body).blob()
  let at = 0
  for (; all.size - at > PIECE; at += PIECE) {
    signal?.throwIfAborted()
    await callPlugin('store', { id, body: toBase64(await bytesOf(all.slice(at, at + PIECE))) })
  }
  const last = toBase64(await bytesOf(all.slice(at)))
  signal?.throwIfAborted()
  return last
}
const fromBase64 = (bytes: string) => Uint8Array.from(atob(bytes), (letter) => letter.charCodeAt(0))

/** False for a header that `Response` would refuse, like one with an Arabic file name. Such headers are left out. */
const isLatin1 = (header: string) => !/[^\0-\xff]/.test(header)

/**
 * Like `fetch`, but native code sends the request. From the web view, a request fails unless the server allows it by
 * CORS.
 */
export async function fetchByPhone(address: string | URL, init: RequestInit = {}) {
  if (!/^https?:/.test(`${address}`)) return fetch(address, init) // a file of the application
  const { method, headers, body, signal } = init
  const id = crypto.randomUUID()
  /** Cancels the request in the native code, and deletes the parts of its body that are stored there. */
  const cancel = () => void callPlugin('cancel', { id }).catch(() => {})
  const options = {
    id,
    url: `${address}`,
    method: method ?? 'GET',
    headers: Object.fromEntries(new Headers(headers)),
    body: await storeBody(id, body ?? '', signal).catch((reason) => {
      cancel()
      throw reason
    }),
  }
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
        reject(reason) // without effect if there is a response
      })
    const abort = (reason: unknown) => {
      if (!isOver) cancel()
      fail(reason)
    }
    signal?.addEventListener('abort', () => abort(signal.reason), { once: true })
    const take = ({ status, headers, bytes, isLast }: Piece) => {
      if (!pieces) {
        const answer = new ReadableStream<Uint8Array>({
          start: (controller) => void (pieces = controller),
          cancel: abort,
        })
        const init = { status, headers: Object.entries(headers).filter(([, value]) => isLatin1(value)) }
        resolve(new Response([204, 205, 304].includes(status) ? null : answer, init))
      }
      pieces!.enqueue(fromBase64(bytes))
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

/** Public DNS servers. Their URLs contain IP addresses, so they can be reached even if the phone's own DNS fails. */
const nameServices = ['https://1.1.1.1/dns-query', 'https://8.8.8.8/resolve']
const ADDRESS = 1

/**
 * Returns the IP address of a host, from the public DNS server that responds first. The native code uses it for later
 * requests to the host.
 */
export async function findHost(host: string): Promise<string> {
  const signal = AbortSignal.timeout(10_000)
  const lookUp = async (service: string) => {
    const reply = await fetchByPhone(`${service}?type=A&name=${host}`, {
      headers: { accept: 'application/dns-json' },
      signal,
    })
    const { Answer = [] }: { Answer?: { type: number; data: string }[] } = await reply.json()
    const address = Answer.find(({ type }) => type === ADDRESS)?.data
    if (!address) throw new Error(`${service} does not know the host ${host}`)
    return address
  }
  const address = await Promise.any(nameServices.map(lookUp))
  await callPlugin('find', { host, address })
  return address
}

type SocketEvent =
  { type: 'open' } | { type: 'message'; bytes: string } | { type: 'close'; code: number; reason: string }

/** A WebSocket that native code opens. Unlike the web view's own, it uses the addresses that `findHost` has found. */
export class PhoneSocket {
  onopen?: () => void
  onmessage?: (news: { data: Uint8Array }) => void
  onclose?: (end: { code: number; reason: string }) => void
  readonly #id = crypto.randomUUID()
  #isClosed = false

  constructor(url: string, protocol: string) {
    window.Capacitor!.nativeCallback<SocketEvent>('VomoNetwork', 'open', { id: this.#id, url, protocol }, (news) => {
      if (this.#isClosed || !news) return
      if (news.type === 'open') this.onopen?.()
      else if (news.type === 'message') this.onmessage?.({ data: fromBase64(news.bytes) })
      else {
        this.close()
        this.onclose?.(news)
      }
    })
  }

  send(data: Uint8Array<ArrayBuffer>): void {
    callPlugin('say', { id: this.#id, bytes: toBase64(data) }).catch(() => {})
  }

  close(): void {
    this.#isClosed = true
    callPlugin('cancel', { id: this.#id }).catch(() => {})
  }
}
