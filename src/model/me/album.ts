import { int, mainList, record, text } from '#/model/record'

export class PrivatePhoto extends record('PrivatePhoto', {
  id: int,
  uid: int,
  photoUrl: text,
  status: int,
  createTime: text,
  updateTime: text,
  sort: int,
}) {}

export class MePhotoModel extends record('MePhotoModel', {
  privatePhotoVOS: mainList(PrivatePhoto),
  photoMaxAmount: int,
}) {}

/** A tile in the editor of the photo album. The tile without a picture is the button for adding a photo. */
export class MeAlbumModel extends record('MeAlbumModel', {
  sort: int,
  id: int,
  status: int,
  photoUrl: text,
}) {
  /** Returns the tiles for all photos. If the album isn't full, the button for adding a photo is the first one. */
  static tilesOf({ privatePhotoVOS, photoMaxAmount }: MePhotoModel): MeAlbumModel[] {
    const tiles = privatePhotoVOS.map((photo) => new MeAlbumModel(photo))
    if (tiles.length < photoMaxAmount) tiles.unshift(new MeAlbumModel({ sort: 0, id: 0, status: 1, photoUrl: '' }))
    return tiles
  }
}
