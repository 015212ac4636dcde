import { bool, int, list, mainList, opt, plainRecord, record, text } from '#/model/record'
import { BaseUserInfo, UserRelationStatusEnum } from './base_user_info'

export class MeModel extends record('MeModel', {
  followingNum: int,
  followerNum: int,
  visitorNum: int,
  receiveGiftValue: int,
  userBaseInfo: BaseUserInfo,
}) {}

export class UserPhotoModel extends record('UserPhotoModel', {
  photoUrl: text,
  id: int,
  uid: int,
  createTime: text,
  updateTime: text,
  status: int,
}) {}

export class UserInRoomInfoModel extends record('UserInRoomInfoModel', {
  avatar: opt(text),
  isFollow: opt(bool),
  quickWelcomeStr: opt(text),
  roomDesc: opt(text),
  roomId: text,
  roomLock: bool,
  roomNo: int,
  roomPasswd: opt(text),
  roomTypeValue: int,
  roomUid: int,
  title: text,
}) {}

export class UserPageHomeInfoModel extends plainRecord('UserPageHomeInfoModel', {
  userBaseInfo: opt(BaseUserInfo),
  followingNum: opt(int),
  followerNum: opt(int),
  visitorNum: opt(int),
  receiveGiftValue: opt(int),
  privatePhotoVOS: opt(list(UserPhotoModel)),
  userInRoomInfo: opt(UserInRoomInfoModel),
  userRelation: opt(UserRelationStatusEnum),
  /** A `UserShutDownModel` as a JSON string. */
  blackMagJson: opt(text),
  roomInMicNum: opt(int),
}) {}

export class UserMoreListModel extends plainRecord('UserMoreListModel', {
  list: opt(mainList(BaseUserInfo)),
  hasMore: opt(bool),
}) {}

export class UserFollowRelationModel extends plainRecord('UserFollowRelationModel', {
  followRelation: opt(UserRelationStatusEnum),
}) {}

export class UserVisitorModel extends record('UserVisitorModel', {
  userBaseInfo: BaseUserInfo,
  visitTime: int,
  detailVisitTime: int,
}) {}

export class UserVisitorsRequestModel extends plainRecord('UserVisitorsRequestModel', {
  total: opt(int),
  list: opt(mainList(UserVisitorModel)),
}) {}

export class UserBlackUserModel extends record('UserBlackUserModel', {
  targetUserInfo: BaseUserInfo,
  createTime: text,
  targetUid: int,
  id: int,
  uid: int,
}) {}

export class UserBlackListModel extends plainRecord('UserBlackListModel', {
  list: opt(mainList(UserBlackUserModel)),
  total: opt(int),
}) {}

export class UserAccountModel extends plainRecord('UserAccountModel', {
  /** 1: Facebook, 5: phone, 6: Apple, 7: Google. */
  bandingType: opt(int),
  accountId: opt(text),
  isBanding: opt(bool),
  /** Country code of the phone number. */
  attachCode: opt(text),
}) {
  get isPhone(): boolean {
    return this.bandingType === 5
  }
}
