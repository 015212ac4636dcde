export interface FileEntry {
  readonly name: string
  /** In bytes. */
  readonly size: number
  readonly lastModified: number
}

// Where there is no Android, the plug-in keeps files in a database of the browser.
const plugin = async () => {
  const { Directory, Encoding, Filesystem } = await import('@capacitor/filesystem')
  return { Filesystem, place: { directory: Directory.Data, encoding: Encoding.UTF8, recursive: true } }
}

/** Texts in the application's own folder. Writing makes the folders of a path. */
export const files = {
  /** None when there is no such file. */
  async read(path: string): Promise<string | undefined> {
    const { Filesystem, place } = await plugin()
    const file = await Filesystem.readFile({ path, ...place }).catch(() => undefined)
    return file?.data as string | undefined
  },

  async write(path: string, data: string): Promise<void> {
    const { Filesystem, place } = await plugin()
    await Filesystem.writeFile({ path, data, ...place })
  },

  async append(path: string, data: string): Promise<void> {
    const { Filesystem, place } = await plugin()
    await Filesystem.appendFile({ path, data, ...place })
  },

  async remove(path: string): Promise<void> {
    const { Filesystem, place } = await plugin()
    await Filesystem.deleteFile({ path, ...place })
  },

  /** None when there is no such folder. */
  async list(path: string): Promise<readonly FileEntry[]> {
    const { Filesystem, place } = await plugin()
    const folder = await Filesystem.readdir({ path, ...place }).catch(() => ({ files: [] }))
    return folder.files.map(({ name, size, mtime }) => ({ name, size, lastModified: mtime }))
  },
}
