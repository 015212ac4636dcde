import { MINUTE } from '#/utils/time'
/** Limits of `VomoBytesPool`. The debug page can change them. */
export const bytesPoolConfig = { maxMemoryMb: 50, maxCount: 70, maxIdleMinutes: 8 }

/** Keeps the most recently used effects and pictures in memory, so that they aren't read from the disk again. */
export class VomoBytesPool {
  /** Files by address, the most recently used one last. */
  #items = new Map<string, { file: Blob; usedAt: number }>()

  get(key: string): Blob | undefined {
    return this.#items.get(key)?.file
  }

  /** Adds a file, or marks it as just used. */
  put(key: string, file: Blob): void {
    this.#items.delete(key)
    this.#items.set(key, { file, usedAt: Date.now() })
    this.#trim()
  }

  remove(key: string): void {
    this.#items.delete(key)
  }

  /** Removes the least recently used files beyond the limits. The file that crosses the memory limit stays. */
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
