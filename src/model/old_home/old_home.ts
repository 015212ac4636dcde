import { BaseUserInfo } from '../me/base_user_info'
import { int, list, opt, record, text } from '../record'

export class BannerListModel extends record('BannerListModel', {
  picUrl: opt(text),
  jumpLink: opt(text),
}) {}

export class UserListModel extends record(
  'UserListModel',
  {
    list: opt(list(BaseUserInfo)),
    total: int,
  },
  { byIdentity: true },
) {}

export class OfficialModel extends record(
  'OfficialModel',
  {
    id: int,
    material: opt(text),
    topic: opt(text),
    sendUser: opt(BaseUserInfo),
  },
  { byIdentity: true },
) {}

export class OfficialListModel extends record(
  'OfficialListModel',
  {
    list: opt(list(OfficialModel)),
    total: int,
  },
  { byIdentity: true },
) {}

export class UserRankVOsBean extends record(
  'UserRankVOsBean',
  {
    uid: opt(int),
    userNo: opt(int),
    avatar: opt(text),
    nick: opt(text),
    gender: opt(int),
    rankVal: opt(int),
    seqNo: opt(int),
    country: opt(text),
  },
  { byIdentity: true },
) {}

export class UserRankModel extends record(
  'UserRankModel',
  {
    rankVOs: opt(list(UserRankVOsBean)),
    countdown: opt(int),
  },
  { byIdentity: true },
) {}
