export interface FileEntry {
  readonly name: string
  /** Size in bytes. */
  readonly size: number
  readonly lastModified: number
}

// In a browser, the plug-in stores files in a database.
const plugin = async () => {
  const { Directory, Encoding, Filesystem } = await import('@capacitor/filesystem')
  return { Filesystem, place: { directory: Directory.Data, encoding: Encoding.UTF8, recursive: true } }
}

/** Text files in the application's own folder. Writing creates missing folders. */
export const files = {
  /** Returns undefined if the file doesn't exist or can't be read. */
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

  /** Returns an empty list if the folder doesn't exist. */
  async list(path: string): Promise<readonly FileEntry[]> {
    const { Filesystem, place } = await plugin()
    const folder = await Filesystem.readdir({ path, ...place }).catch(() => ({ files: [] }))
    return folder.files.map(({ name, size, mtime }) => ({ name, size, lastModified: mtime }))
  },
}
