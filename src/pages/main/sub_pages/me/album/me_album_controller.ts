import { MeAlbumModel } from '#/model/me/album'
import { isComplete } from '#/model/record'
import { meEditControllerProvider } from '#/pages/main/sub_pages/me/edit/me_edit_controller'
import { confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

interface Album {
  /** In their new order. The first adds a photo while there is room. */
  readonly tiles: readonly MeAlbumModel[]
  readonly photoMaxAmount: number
  readonly isChange: boolean
  /** Whether photos were added, even if they have gone again. */
  readonly addPhoto: boolean
}
const isPhoto = ({ photoUrl }: MeAlbumModel) => photoUrl !== ''
const adder = new MeAlbumModel({ sort: 0, id: 0, status: 1, photoUrl: '' })

/** The album while its owner arranges it. Nothing is stored before `save`, which writes all photos anew. */
export class MeAlbumController extends AsyncStateObject<Album> {
  async build(): Promise<Album> {
    const stored = meEditControllerProvider()
    if (stored.state.error || !isComplete(stored.value?.privatePhotoVOS ?? [])) stored.invalidate()
    const album = await stored.future
    if (!isComplete(album.privatePhotoVOS)) throw new TypeError('a photo can’t be read, and would be deleted')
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

  /** The places count photos only. */
  move(from: number, to: number): void {
    const photos = [...this.photos]
    photos.splice(to, 0, ...photos.splice(from, 1))
    this.#change(photos)
  }

  #change(photos: readonly MeAlbumModel[], addPhoto = this.value?.addPhoto ?? false): void {
    const { photoMaxAmount = 0 } = this.value ?? {}
    const tiles = photos.length < photoMaxAmount ? [adder, ...photos] : photos
    this.value = { tiles, photoMaxAmount, addPhoto, isChange: true }
  }

  async save({ tiles, addPhoto } = this.value!): Promise<void> {
    const { privatePhotoVOS: known } = await meEditControllerProvider().ensureLoaded() // maybe by what was saved just before
    const idOf = ({ id, photoUrl }: MeAlbumModel) => id || (known.find((photo) => photo.photoUrl === photoUrl)?.id ?? 0)
    const photos = tiles.map((tile, sort) => tile.copyWith({ sort, id: idOf(tile) })).filter(isPhoto)
    const store = addPhoto ? UserApi.addPrivatePhoto : UserApi.editOrDeletePrivatePhoto
    // To store new photos again would double them.
    await confirmOutcome(store(photos), async () => {
      const stored = await UserApi.getUserPhotoList()
      return `${stored.privatePhotoVOS.map(urlOf)}` === `${photos.map(urlOf)}`
    })
    meEditControllerProvider().invalidate()
    await meEditControllerProvider().future.catch(() => {}) // the profile shows it next
    void myUserInfoProvider().syncMyUserInfo() // has the own homepage load anew
  }
}
export const meAlbumControllerProvider = MeAlbumController.provider('meAlbumControllerProvider')

const urlOf = ({ photoUrl }: { photoUrl: string }) => photoUrl
