import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { AsyncStateObject } from '#/state/state_object'

/** Maximum number of files to unpack. With `LARGEST_FILE`, it keeps a bad archive from filling the memory. */
const MOST_FILES = 100
const LARGEST_FILE = 4 * 1024 * 1024

/**
 * The unpacked files of a game face (an emoji with a random result, like rock, paper, scissors): its animation and the
 * pictures of its results. Maps file names to blob URLs.
 */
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

  /** Loads the files of the game again if that has failed before. */
  retry(): void {
    if ('error' in this.state && !this.state.isLoading) this.invalidate()
  }
}
export const gameFaceResourceProvider = GameFaceResource.provider('gameFaceResourceProvider', { keepAlive: true })
