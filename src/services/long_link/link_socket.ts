import type { LinkNews, LinkOrder } from './link_worker'
// Within the code of the page, it can't be missing when a broken link comes back.
import LinkWorker from './link_worker?worker&inline'

/** A socket as the link client wants it, apart from the page. Each of its messages may hold several of the server's. */
class LinkSocket {
  onopen?: () => void
  onmessage?: (news: { data: Uint8Array }) => void
  onclose?: (end: { code: number; reason: string }) => void
  readonly #worker = new LinkWorker()

  constructor(address: string, protocol: string) {
    this.#worker.onmessage = ({ data: news }: MessageEvent<LinkNews>) => {
      if (news.type === 'close') this.close()
      this[`on${news.type}`]?.(news as never)
      if (news.type === 'message') this.#worker.postMessage('taken' satisfies LinkOrder)
    }
    this.#worker.postMessage([address, protocol] satisfies LinkOrder)
  }

  send(data: Uint8Array<ArrayBuffer>): void {
    this.#worker.postMessage(data satisfies LinkOrder)
  }

  /** Nobody wants to hear more: the socket ends with its worker. */
  close(): void {
    this.#worker.terminate()
  }
}

/** Options of the link client. Where there are no workers, it takes the browser's own socket. */
export const workerSocket = typeof Worker === 'undefined' ? {} : { websocket: LinkSocket }
