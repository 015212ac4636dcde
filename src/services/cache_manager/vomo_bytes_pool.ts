const mostBytes = 50 * 1024 * 1024
const mostItems = 70
const longestIdle = 8 * 60_000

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
    let bytes = 0
    let count = 0
    for (const [key, { file, usedAt }] of [...this.#items].reverse()) {
      const isKept = bytes <= mostBytes && count < mostItems && Date.now() - usedAt < longestIdle
      if (!isKept) this.#items.delete(key)
      bytes += file.size
      count++
    }
  }
}
