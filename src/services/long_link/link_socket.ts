import type { LinkNews, LinkOrder } from './link_worker'

/** A socket as the link client wants it, apart from the page. Each of its messages may hold several of the server's. */
class LinkSocket {
  onopen?: () => void
  onerror?: () => void
  onmessage?: (news: { data: ArrayBuffer }) => void
  onclose?: (end: { code?: number; reason: string }) => void
  readonly #worker = new Worker(new URL('./link_worker.ts', import.meta.url), { type: 'module' })

  constructor(address: string, protocol: string) {
    this.#worker.onmessage = ({ data }: MessageEvent<LinkNews>) => this[`on${data.type}`]?.(data as never)
    this.#worker.onerror = () => {
      this.#worker.terminate()
      this.onclose?.({ reason: 'the worker failed' })
    }
    this.#order([address, protocol])
  }

  send(data: Uint8Array<ArrayBuffer>): void {
    this.#order(data)
  }

  close(): void {
    this.#order('close')
  }

  #order(order: LinkOrder) {
    this.#worker.postMessage(order)
  }
}

/** Options of the link client. Where there are no workers, it takes the browser's own socket. */
export const apart = typeof Worker === 'undefined' ? {} : { websocket: LinkSocket }
