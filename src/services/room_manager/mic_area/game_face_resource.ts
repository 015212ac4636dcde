import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { AsyncStateObject } from '#/state/state_object'

/** What a sound archive keeps to. */
const MOST_FILES = 100
const LARGEST_FILE = 4 * 1024 * 1024

/** The animation and the results of a game, unpacked once: an address for the name of each file. */
export class GameFaceResource extends AsyncStateObject<ReadonlyMap<string, string>> {
  constructor(readonly url: string) {
    super()
  }

  async build(): Promise<ReadonlyMap<string, string>> {
    const archive = await VomoResLoader.load(this.url)
    if (!archive) throw new Error(`${this.url} can't be loaded`)
    const { unzipSync } = await import('fflate')
    let count = 0
    const files = unzipSync(new Uint8Array(await archive.arrayBuffer()), {
      filter: ({ name, originalSize }) => !name.endsWith('/') && originalSize <= LARGEST_FILE && ++count <= MOST_FILES,
    })
    return new Map(Object.entries(files).map(([name, bytes]) => [name, URL.createObjectURL(new Blob([bytes]))]))
  }

  /** Tries again what has failed before. */
  retry(): void {
    if ('error' in this.state && !this.state.isLoading) this.invalidate()
  }
}
export const gameFaceResourceProvider = GameFaceResource.provider('gameFaceResourceProvider', { keepAlive: true })
