import { bool, enumOf, int, list, opt, record, text, type ValueOf } from '#/model/record'
import { DAY } from '#/utils/time'
import {
  AgencyIdent,
  AttestationTagInfo,
  UserIdentityAuthenticationDTO,
  UserLevel,
  UserPropInfoDTOUserPropInfoDTO,
  UserPropInUse,
  UserWearMedal,
} from './user_details'

export const VomoLoginStatus = enumOf('VomoLoginStatus', {
  none: 'USER_STATUS_NONE',
  normal: 'USER_STATUS_NORMAL',
  logoff: 'USER_STATUS_LOGOFF',
  incompleteInformation: 'USER_STATUS_NEED_COMPLETE',
  needPassword: 'USER_STATUS_NEED_PASSWORD',
})
export type VomoLoginStatus = ValueOf<typeof VomoLoginStatus>

export const UserRelationStatusEnum = enumOf('UserRelationStatusEnum', {
  FOLLOW_NONE: 'FOLLOW_NONE',
  FOLLOW_FOLLOWING: 'FOLLOW_FOLLOWING',
  FOLLOW_FOLLOWERS: 'FOLLOW_FOLLOWERS',
  FOLLOW_MUTUAL: 'FOLLOW_MUTUAL',
})
export type UserRelationStatusEnum = ValueOf<typeof UserRelationStatusEnum>

type Role = number | null | undefined
/** Returns whether a user with this `roleType` is an agent. 3 means agent and host. */
export const isAgent = (role: Role) => role === 1 || role === 3
export const isHost = (role: Role) => role === 2 || role === 3

/** Number of users in the cache. */
const CACHE_SIZE = 500

export class BaseUserInfo extends record('BaseUserInfo', {
  uid: int,
  /** The user's public number, which the application shows. `uid` is for requests. */
  userNo: opt(int),
  nick: text,
  avatar: opt(text),
  /** 1: male, 2: female. */
  gender: int,
  hasPrettyNo: opt(bool),
  birth: opt(int),
  defUserValue: opt(int),
  region: opt(text),
  userDesc: opt(text),
  createTime: opt(int),
  userStatus: opt(VomoLoginStatus),
  lastLoginTime: opt(int),
  lastLoginIp: opt(text),
  countryCode: opt(text),
  appLanguage: opt(text),
  userPropInUse: opt(list(UserPropInUse)),
  newBie: opt(bool),
  userLevel: opt(UserLevel),
  followRelation: opt(UserRelationStatusEnum),
  areaCode: opt(text),
  /** ID of the user's own room. */
  roomId: opt(text),
  avatarWidget: opt(UserPropInfoDTOUserPropInfoDTO),
  bubble: opt(UserPropInfoDTOUserPropInfoDTO),
  vehicle: opt(UserPropInfoDTOUserPropInfoDTO),
  ripple: opt(UserPropInfoDTOUserPropInfoDTO),
  background: opt(UserPropInfoDTOUserPropInfoDTO),
  dynamicEffect: opt(UserPropInfoDTOUserPropInfoDTO),
  specialEffects: opt(UserPropInfoDTOUserPropInfoDTO),
  card: opt(UserPropInfoDTOUserPropInfoDTO),
  userWearMedalVOS: opt(list(UserWearMedal)),
  isCoinDealer: opt(bool),
  blocked: opt(bool),
  coinDealerTag: opt(text),
  agencyIdent: opt(AgencyIdent),
  tagPicInfos: opt(list(AttestationTagInfo)),
  userIdentityAuthenticationList: opt(list(UserIdentityAuthenticationDTO)),
  bdFlag: opt(bool),
  mood: opt(text),
  constellation: opt(text),
  constellationIcon: opt(text),
  friendInMic: opt(text),
  /** The user's role in an agency. See `isAgent` and `isHost`. */
  roleType: opt(int),
  isCoiner: opt(bool),
  coin: opt(int),
  isBd: opt(bool),
}) {
  static readonly #cache = new Map<number, BaseUserInfo>()

  /** Returns the latest data about a user from any response or push, for code that can't wait for a request. */
  static cached(uid: number): BaseUserInfo | undefined {
    return BaseUserInfo.#cache.get(uid)
  }

  static override read(json: unknown): BaseUserInfo {
    const user = BaseUserInfo.fromJson(json)
    const cache = BaseUserInfo.#cache
    cache.delete(user.uid)
    cache.set(user.uid, user)
    if (cache.size > CACHE_SIZE) cache.delete(cache.keys().next().value!)
    return user
  }

  /**
   * The birthday, such as "2000-01-31". `birth` is midnight in the server's time zone. Rounded to the nearest midnight
   * in UTC, it has the right date.
   */
  get birthday(): string | null {
    return this.birth === null ? null : new Date(Math.round(this.birth / DAY) * DAY).toISOString().slice(0, 10)
  }
}

/** A user, with only a few fields. */
export class SimpleBaseUserInfo extends record('SimpleBaseUserInfo', {
  uid: int,
  userNo: int,
  nick: text,
  avatar: opt(text),
  gender: int,
  countryCode: text,
  tagPicInfos: list(AttestationTagInfo),
  userLevel: opt(UserLevel),
}) {}
