import type { LinkCommand, LinkEvent } from './link_worker'
// Inlined into the page's code, so that it is available when a lost connection is opened again.
import LinkWorker from './link_worker?worker&inline'

/**
 * A WebSocket that runs in a worker, for the Centrifuge client. One `message` event may contain several messages in a
 * row.
 */
class LinkSocket {
  onopen?: () => void
  onmessage?: (news: { data: Uint8Array }) => void
  onclose?: (end: { code: number; reason: string }) => void
  readonly #worker = new LinkWorker()

  constructor(address: string, protocol: string) {
    this.#worker.onmessage = ({ data: news }: MessageEvent<LinkEvent>) => {
      if (news.type === 'close') this.close()
      this[`on${news.type}`]?.(news as never)
      if (news.type === 'message') this.#worker.postMessage('taken' satisfies LinkCommand)
    }
    this.#worker.postMessage([address, protocol] satisfies LinkCommand)
  }

  send(data: Uint8Array<ArrayBuffer>): void {
    this.#worker.postMessage(data satisfies LinkCommand)
  }

  /** Ends the worker, which closes the socket, too. No more events follow. */
  close(): void {
    this.#worker.terminate()
  }
}

/**
 * Options that make the Centrifuge client use `LinkSocket`. Empty if the browser has no workers: the client then uses
 * the browser's own WebSocket.
 */
export const workerSocket = typeof Worker === 'undefined' ? {} : { websocket: LinkSocket }
