import { int, opt, record, text } from '#/model/record'
import { UserPropInfoDTOUserPropInfoDTO } from './user_details'

export class UserInfo extends record('UserInfo', {
  userId: opt(int),
  userAvatar: opt(text),
  userNickname: opt(text),
  avatarWidget: opt(UserPropInfoDTOUserPropInfoDTO),
}) {}

/** The relationship of a user with their partner (`targetUserInfo`). */
export class SweetHomeModel extends record('SweetHomeModel', {
  relationId: opt(int),
  currentIntimacy: opt(int),
  levelName: opt(text),
  levelImageUrl: opt(text),
  levelStyleImage: opt(text),
  targetUserInfo: opt(UserInfo),
  entranceUrl: opt(text),
}) {}
