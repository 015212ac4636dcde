import { isNative } from './native'

export interface Album {
  /** Puts a picture beside those that the user has taken. */
  savePicture(picture: Blob): Promise<void>
}

const nameNow = () => `vomo_${Date.now()}`

/** A browser keeps it among the downloads. */
const browserAlbum: Album = {
  async savePicture(picture) {
    const link = document.createElement('a')
    link.href = URL.createObjectURL(picture)
    link.download = `${nameNow()}.${picture.type.split('/')[1]}`
    link.click()
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  },
}

const NAME = 'Vomo'

const dataUrl = (picture: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(picture)
  })

const capacitorAlbum: Album = {
  async savePicture(picture) {
    const { Media } = await import('@capacitor-community/media')
    const find = async () => (await Media.getAlbums()).albums.find(({ name }) => name === NAME)?.identifier
    const albumIdentifier = (await find()) ?? (await Media.createAlbum({ name: NAME }).then(find))!
    await Media.savePhoto({ path: await dataUrl(picture), albumIdentifier, fileName: nameNow() })
  },
}

export const album = isNative ? capacitorAlbum : browserAlbum
