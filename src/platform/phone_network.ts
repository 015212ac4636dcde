/** A part of a response. */
interface Piece {
  readonly status: number
  readonly headers: Record<string, string>
  /** In base 64. */
  readonly bytes: string
  readonly isLast: boolean
}

/** The size of the parts of a body, in bytes. */
const PIECE = 1 << 20

function toBase64(bytes: Uint8Array): string {
  let text = ''
  for (let i = 0; i < bytes.length; i += 0x8000) text += String.fromCharCode(...bytes.subarray(i, i + 0x8000))
  return btoa(text)
}
const bytesOf = async (body: Blob) => new Uint8Array(await body.arrayBuffer())
const callPlugin = (method: string, options: object) => window.Capacitor!.nativePromise('VomoNetwork', method, options)

/** Passes a request body to the phone in parts. Returns the last part, which must be sent with the request. */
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

/** False for a header with letters that `Response` refuses, like the Arabic name of a file. */
const isLatin1 = (header: string) => !/[^\0-\xff]/.test(header)

/** Like `fetch`, but by native code. In the web view, a request fails unless the server allows it by CORS. */
export async function fetchByPhone(address: string | URL, init: RequestInit = {}) {
  if (!/^https?:/.test(`${address}`)) return fetch(address, init) // a file of the application
  const { method, headers, body, signal } = init
  const id = crypto.randomUUID()
  /** Also cancels the request on the phone, and deletes its stored body. */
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

/** Public name servers. They are called by their IP address, so this works without any other name server. */
const nameServices = ['https://1.1.1.1/dns-query', 'https://8.8.8.8/resolve']
const ADDRESS = 1

/** Looks up the address of a host with public name servers. Later requests to the host use that address. */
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

/** A WebSocket by native code. It also reaches hosts whose address only `findHost` could find. */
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
