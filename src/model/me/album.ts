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

/** A tile of the album's editor. The one without a picture adds another photo. */
export class MeAlbumModel extends record('MeAlbumModel', {
  sort: int,
  id: int,
  status: int,
  photoUrl: text,
}) {
  static tilesOf({ privatePhotoVOS, photoMaxAmount }: MePhotoModel): MeAlbumModel[] {
    const tiles = privatePhotoVOS.map((photo) => new MeAlbumModel(photo))
    if (tiles.length < photoMaxAmount) tiles.unshift(new MeAlbumModel({ sort: 0, id: 0, status: 1, photoUrl: '' }))
    return tiles
  }
}
