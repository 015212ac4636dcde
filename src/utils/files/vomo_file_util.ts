const kinds = {
  image: ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp', 'heic'],
  video: ['mp4', 'avi', 'mov', 'mkv', 'flv'],
}

export const VomoFileUtil = {
  /** Returns the type of a file by its extension. */
  getFileType(name: string): 'image' | 'video' | 'unknown' {
    const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase()
    if (kinds.image.includes(extension)) return 'image'
    return kinds.video.includes(extension) ? 'video' : 'unknown'
  },

  /** Returns the folder of a path, with a "/" at its end. */
  removeFileNameFromPath(path: string): string {
    const plain = path.replaceAll('\\', '/')
    return plain.slice(0, plain.lastIndexOf('/') + 1)
  },

  removeLastExtension: (name: string): string => name.replace(/\.[^.]*$/, ''),
}
