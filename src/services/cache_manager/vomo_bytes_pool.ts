import { MINUTE } from '#/utils/time'
/** A developer may change it while the application runs. */
export const bytesPoolConfig = { maxMemoryMb: 50, maxCount: 70, maxIdleMinutes: 8 }

/** Files at hand for playing them again, the one used last at the end. */
export class VomoBytesPool {
  #items = new Map<string, { file: Blob; usedAt: number }>()

  get(key: string): Blob | undefined {
    return this.#items.get(key)?.file
  }

  /** Also says that a file has been used again. */
  put(key: string, file: Blob): void {
    this.#items.delete(key)
    this.#items.set(key, { file, usedAt: Date.now() })
    this.#trim()
  }

  remove(key: string): void {
    this.#items.delete(key)
  }

  /** Keeps the newest ones within the limits; the one that crosses the limit of bytes stays. */
  #trim() {
    const { maxMemoryMb, maxCount, maxIdleMinutes } = bytesPoolConfig
    let bytes = 0
    let count = 0
    for (const [key, { file, usedAt }] of [...this.#items].reverse()) {
      const isKept = bytes <= maxMemoryMb * 2 ** 20 && count < maxCount && Date.now() - usedAt < maxIdleMinutes * MINUTE
      if (!isKept) this.#items.delete(key)
      bytes += file.size
      count++
    }
  }
}
