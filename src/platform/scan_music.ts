import { type DBSchema, openDB } from 'idb'
import { fileChooser } from './file_chooser'

/** A piece of music on the phone. */
export interface ScannedMusic {
  readonly id: number
  readonly name: string
  readonly path: string
  /** In milliseconds; 0 when the phone can't play it. */
  readonly duration: number
  /** In bytes. */
  readonly size: number
}

interface Schema extends DBSchema {
  files: { key: number; value: Blob }
}
const database = () =>
  openDB<Schema>('vomo_scan_music', 1, { upgrade: (database) => void database.createObjectStore('files') })

function durationOf(file: Blob): Promise<number> {
  const audio = new Audio(URL.createObjectURL(file))
  return new Promise<number>((resolve) => {
    audio.onloadedmetadata = () => resolve(Number.isFinite(audio.duration) ? Math.round(audio.duration * 1000) : 0)
    audio.onerror = () => resolve(0)
  }).finally(() => URL.revokeObjectURL(audio.src))
}

/** A web view can't list the phone's music, so the user chooses it. What was chosen can be played in later runs too. */
export const VomoScanMusic = {
  async scanMusic(): Promise<readonly ScannedMusic[]> {
    const files = await fileChooser.choose({ accept: 'audio/*', multiple: true })
    const stored = await database()
    return Promise.all(
      files.map(async (file) => {
        const { name, size, lastModified } = file
        const id = lastModified * 1000 + (size % 1000)
        await stored.put('files', file, id)
        return { id, name, path: `Music/${name}`, duration: await durationOf(file), size }
      }),
    )
  },

  /** None when the browser has dropped it. */
  open: async (id: number): Promise<Blob | undefined> => (await database()).get('files', id),
}
