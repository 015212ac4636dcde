import type { DBSchema } from 'idb'
import { database } from '#/platform/database'
import { isNative } from '#/platform/native'
import { wait } from '#/utils/wait'
import { fileChooser } from './file_chooser'

/** A music file that the user can play in a room. */
export interface VomoAudioItem {
  readonly id: number
  readonly name: string
  readonly path: string
  /** Duration in milliseconds, or 0 if it is unknown. */
  readonly duration: number
  /** Size in bytes. */
  readonly size: number
}

export interface MusicScanner {
  /** Returns "denied" if the phone won't ask the user any more, and "prompt" if `askPermission` can still ask them. */
  permission(): Promise<'granted' | 'denied' | 'prompt'>
  askPermission(): Promise<boolean>
  scanMusic(): Promise<readonly VomoAudioItem[]>
  /** In a browser, stores a chosen file, so that it can still be played after a reload. Does nothing on a phone. */
  keep(id: string): Promise<void>
  drop(id: string): Promise<void>
  /** Returns a URL to play the file from. In a browser, rejects if the file is no longer stored. */
  urlOf(id: string): Promise<string>
}

interface Schema extends DBSchema {
  files: { key: string; value: Blob }
}
const box = database<Schema>('vomo_scan_music', 1, (database) => void database.createObjectStore('files'))

function durationOf(file: Blob): Promise<number> {
  const audio = new Audio(URL.createObjectURL(file))
  return new Promise<number>((resolve) => {
    audio.onloadedmetadata = () => resolve(Number.isFinite(audio.duration) ? Math.round(audio.duration * 1000) : 0)
    audio.onerror = () => resolve(0)
  }).finally(() => URL.revokeObjectURL(audio.src))
}

const chosen = new Map<string, File>()

/** Lets the user choose files, since browsers can't list the music on the device. */
const browserScanner: MusicScanner = {
  permission: async () => 'granted',
  askPermission: async () => true,
  async scanMusic() {
    const files = await fileChooser.choose({ accept: 'audio/*', multiple: true })
    return Promise.all(
      files.map(async (file) => {
        const { name, size, lastModified } = file
        const id = lastModified * 1000 + (size % 1000)
        chosen.set(`${id}`, file)
        return { id, name, path: `Music/${name}`, duration: await durationOf(file), size }
      }),
    )
  },
  async keep(id) {
    const file = chosen.get(id)
    if (file) await (await box()).put('files', file, id)
  },
  drop: async (id) => (await box()).delete('files', id),
  async urlOf(id) {
    const file = chosen.get(id) ?? (await (await box()).get('files', id))
    if (!file) throw new Error(`The browser has deleted the file of song ${id}`)
    return URL.createObjectURL(file)
  },
}

/** Milliseconds to wait for the phone's list of music. After that, the list counts as empty. */
const SCAN_TIMEOUT = 30_000
const callPlugin = <T>(method: string) => window.Capacitor!.nativePromise<T>('VomoScanMusic', method)
type Answer = { state: 'granted' | 'denied' | 'prompt' }

const phoneScanner: MusicScanner = {
  permission: async () => (await callPlugin<Answer>('permission')).state,
  askPermission: async () => (await callPlugin<Answer>('askPermission')).state === 'granted',
  async scanMusic() {
    const found = callPlugin<{ files: readonly VomoAudioItem[] }>('scanMp3Files')
    return (await Promise.race([found, wait(SCAN_TIMEOUT)]))?.files ?? []
  },
  async keep() {},
  async drop() {},
  urlOf: async (id) => window.Capacitor!.convertFileSrc(`content://media/external/audio/media/${id}`),
}

export const VomoScanMusic = isNative ? phoneScanner : browserScanner
