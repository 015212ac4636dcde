import { BaseUserInfo } from '#/model/me/base_user_info'
import { int, mainList, opt, plainRecord, record, text } from '#/model/record'

export class BannerListModel extends record('BannerListModel', {
  picUrl: opt(text),
  jumpLink: opt(text),
}) {}

export class UserListModel extends plainRecord('UserListModel', {
  list: opt(mainList(BaseUserInfo)),
  total: int,
}) {}

export class OfficialModel extends plainRecord('OfficialModel', {
  id: int,
  material: opt(text),
  topic: opt(text),
  sendUser: opt(BaseUserInfo),
}) {}

export class OfficialListModel extends plainRecord('OfficialListModel', {
  list: opt(mainList(OfficialModel)),
  total: int,
}) {}

export class UserRankVOsBean extends plainRecord('UserRankVOsBean', {
  uid: opt(int),
  userNo: opt(int),
  avatar: opt(text),
  nick: opt(text),
  gender: opt(int),
  rankVal: opt(int),
  seqNo: opt(int),
  country: opt(text),
}) {}

export class UserRankModel extends plainRecord('UserRankModel', {
  rankVOs: opt(mainList(UserRankVOsBean)),
  countdown: opt(int),
}) {}
