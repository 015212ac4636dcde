import { bool, enumOf, int, list, mainList, opt, or, record, text, type ValueOf } from '#/model/record'
import { UserLevel } from './user_details'

/** The six grades. The id of each is its place, from 1. */
export const AristocracyType = enumOf('AristocracyType', {
  baron: 'baron',
  count: 'count',
  marquis: 'marquis',
  duke: 'duke',
  king: 'king',
  emperor: 'emperor',
})
export type AristocracyType = ValueOf<typeof AristocracyType>

export class PrivilegesDetailModel extends record('PrivilegesDetailModel', {
  id: int,
  title: text,
  iconUrl: text,
  describe: text,
  image: text,
}) {}

/** With the status 0 it belongs to the grade that lists it. */
export class PrivilegesModel extends record('PrivilegesModel', {
  id: int,
  name: text,
  iconUrl: text,
  describe: text,
  detail: opt(PrivilegesDetailModel),
  status: int,
}) {}

/** Held until `remainTime`, in seconds. */
export class AristocracyUserInfo extends record('AristocracyUserInfo', { remainTime: int }) {}

export class ProductModel extends record('ProductModel', { id: int, price: int, day: int, discountPrice: int }) {}

/** A grade with the status 1 isn't on sale yet. */
export class AristocracyModel extends record('AristocracyModel', {
  id: int,
  name: text,
  iconUrl: text,
  animationUrl: opt(text),
  mp4Url: opt(text),
  status: int,
  privileges: list(PrivilegesModel),
  userInfo: opt(AristocracyUserInfo),
  activeCount: or(int, 0),
  grades: mainList(ProductModel),
  type: or(AristocracyType, AristocracyType.baron),
}) {}

/** A grade that the user may hand on to friends. */
export class SendAristocracyVO extends record('SendAristocracyVO', {
  aristocracyId: int,
  icon: text,
  enName: text,
  arName: text,
  day: int,
  limitCount: int,
  sendCount: int,
  isSelect: or(bool, false),
}) {}

export class AristocracyGiftInfoModel extends record('AristocracyGiftInfoModel', {
  infos: mainList(SendAristocracyVO),
}) {}

export class AristocracyRecordListItemModel extends record('AristocracyRecordListItemModel', {
  id: int,
  source: int,
  getTime: int,
  effectiveDays: int,
  iconUrl: text,
}) {}

export class AristocracyRecordModel extends record('AristocracyRecordModel', {
  total: int,
  list: mainList(AristocracyRecordListItemModel),
}) {}

export class TagPicInfo extends record('TagPicInfo', { tagPic: text, createTime: text, type: int }) {}

export class UserSimple extends record('UserSimple', {
  uid: int,
  userNo: int,
  nick: text,
  avatar: text,
  gender: int,
  countryCode: text,
  tagPicInfos: opt(list(TagPicInfo)),
  userLevel: UserLevel,
}) {}

/** A celebrity title, and who holds it. */
export class AristocracyPlaqueModel extends record('AristocracyPlaqueModel', {
  id: int,
  englishName: text,
  arabicName: text,
  englishImageUrl: text,
  arabicImageUrl: text,
  sortOrder: int,
  userSimple: opt(UserSimple),
}) {}
