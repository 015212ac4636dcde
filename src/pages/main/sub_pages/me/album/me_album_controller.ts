import { MeAlbumModel } from '#/model/me/album'
import { isComplete } from '#/model/record'
import { meEditControllerProvider } from '#/pages/main/sub_pages/me/edit/me_edit_controller'
import { confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

interface Album {
  /** Photos in their new order. Unless the album is full, the first item isn't a photo but the tile that adds one. */
  readonly tiles: readonly MeAlbumModel[]
  readonly photoMaxAmount: number
  readonly isChange: boolean
  /** True if the user has added photos, even if they have removed them again. Saving then uses another endpoint. */
  readonly addPhoto: boolean
}
const isPhoto = ({ photoUrl }: MeAlbumModel) => photoUrl !== ''
const addTile = new MeAlbumModel({ sort: 0, id: 0, status: 1, photoUrl: '' })

/** The user's album while they edit it. Changes are only sent by `save`, which replaces the whole album. */
export class MeAlbumController extends AsyncStateObject<Album> {
  async build(): Promise<Album> {
    const stored = meEditControllerProvider()
    if (stored.state.error || !isComplete(stored.value?.privatePhotoVOS ?? [])) stored.invalidate()
    const album = await stored.future
    if (!isComplete(album.privatePhotoVOS)) throw new TypeError('A photo is invalid. Saving the others would delete it')
    return {
      tiles: MeAlbumModel.tilesOf(album),
      photoMaxAmount: album.photoMaxAmount,
      isChange: false,
      addPhoto: false,
    }
  }

  get photos(): readonly MeAlbumModel[] {
    return this.value?.tiles.filter(isPhoto) ?? []
  }

  add(photoUrl: string): void {
    this.#change([...this.photos, new MeAlbumModel({ sort: 0, id: 0, status: 2, photoUrl })], true)
  }

  remove(photo: MeAlbumModel): void {
    this.#change(this.photos.filter((other) => other !== photo))
  }

  /** Moves a photo. The indexes don't count the tile that adds photos. */
  move(from: number, to: number): void {
    const photos = [...this.photos]
    photos.splice(to, 0, ...photos.splice(from, 1))
    this.#change(photos)
  }

  #change(photos: readonly MeAlbumModel[], addPhoto = this.value?.addPhoto ?? false): void {
    const { photoMaxAmount = 0 } = this.value ?? {}
    const tiles = photos.length < photoMaxAmount ? [addTile, ...photos] : photos
    this.value = { tiles, photoMaxAmount, addPhoto, isChange: true }
  }

  async save({ tiles, addPhoto } = this.value!): Promise<void> {
    // photos of an earlier `save` have an id here
    const { privatePhotoVOS: known } = await meEditControllerProvider().ensureLoaded()
    const idOf = ({ id, photoUrl }: MeAlbumModel) => id || (known.find((photo) => photo.photoUrl === photoUrl)?.id ?? 0)
    const photos = tiles.map((tile, sort) => tile.copyWith({ sort, id: idOf(tile) })).filter(isPhoto)
    const store = addPhoto ? UserApi.addPrivatePhoto : UserApi.editOrDeletePrivatePhoto
    // Sending new photos a second time would duplicate them.
    await confirmOutcome(store(photos), async () => {
      const stored = await UserApi.getUserPhotoList()
      return `${stored.privatePhotoVOS.map(urlOf)}` === `${photos.map(urlOf)}`
    })
    meEditControllerProvider().invalidate()
    await meEditControllerProvider().future.catch(() => {}) // the profile page shows it right after this
    void myUserInfoProvider().syncMyUserInfo() // also reloads the user's own profile page
  }
}
export const meAlbumControllerProvider = MeAlbumController.provider('meAlbumControllerProvider')

const urlOf = ({ photoUrl }: { photoUrl: string }) => photoUrl
