import { int, list, opt, plainRecord, record, text } from '../record'
import { BaseUserInfo } from './base_user_info'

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
  privatePhotoVOS: list(PrivatePhoto),
  photoMaxAmount: int,
}) {}

export class MeAlbumModel extends record('MeAlbumModel', {
  sort: int,
  id: int,
  status: int,
  photoUrl: text,
}) {}

export class UserVisitorModel extends record('UserVisitorModel', {
  userBaseInfo: BaseUserInfo,
  visitTime: int,
  detailVisitTime: int,
}) {}

export class UserVisitorsRequestModel extends plainRecord('UserVisitorsRequestModel', {
  total: opt(int),
  list: opt(list(UserVisitorModel)),
}) {}
