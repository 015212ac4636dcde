import { bool, enumOf, int, list, mainList, opt, or, record, text, type ValueOf } from '#/model/record'
import { UserLevel } from './user_details'

/** The six noble titles, from the lowest to the highest. Their IDs are 1 to 6. */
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

/** A privilege of nobles. `status` is 0 if the title that lists it includes the privilege. */
export class PrivilegesModel extends record('PrivilegesModel', {
  id: int,
  name: text,
  iconUrl: text,
  describe: text,
  detail: opt(PrivilegesDetailModel),
  status: int,
}) {}

/** `remainTime` is the time when the user's title expires, in seconds since 1970. */
export class AristocracyUserInfo extends record('AristocracyUserInfo', { remainTime: int }) {}

export class ProductModel extends record('ProductModel', { id: int, price: int, day: int, discountPrice: int }) {}

/** A noble title. If `status` is 1, it can't be bought yet. */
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

/** A noble title that the user may give to friends. */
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

/** A celebrity title, and the user who has it. */
export class AristocracyPlaqueModel extends record('AristocracyPlaqueModel', {
  id: int,
  englishName: text,
  arabicName: text,
  englishImageUrl: text,
  arabicImageUrl: text,
  sortOrder: int,
  userSimple: opt(UserSimple),
}) {}
