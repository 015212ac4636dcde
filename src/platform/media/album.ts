import { isNative } from '#/platform/native'
import { MINUTE } from '#/utils/time'

export interface Album {
  /** Saves a picture in the phone's gallery. A browser downloads it instead. */
  savePicture(picture: Blob): Promise<void>
  saveFilm(film: Blob): Promise<void>
}

const nameNow = () => `vomo_${Date.now()}`

async function download(file: Blob) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = `${nameNow()}.${file.type.split('/')[1]}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), MINUTE)
}
/** Saves files as downloads. */
const browserAlbum: Album = { savePicture: download, saveFilm: download }

const NAME = 'Vomo'

const dataUrl = (picture: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(picture)
  })

const saveBy = (operation: 'savePhoto' | 'saveVideo') => async (file: Blob) => {
  const { Media } = await import('@capacitor-community/media')
  const find = async () => (await Media.getAlbums()).albums.find(({ name }) => name === NAME)?.identifier
  const albumIdentifier = (await find()) ?? (await Media.createAlbum({ name: NAME }).then(find))!
  await Media[operation]({ path: await dataUrl(file), albumIdentifier, fileName: nameNow() })
}
const capacitorAlbum: Album = { savePicture: saveBy('savePhoto'), saveFilm: saveBy('saveVideo') }

export const album = isNative ? capacitorAlbum : browserAlbum
