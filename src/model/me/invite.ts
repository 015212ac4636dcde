import { bool, int, mainList, opt, record, text } from '#/model/record'

/** The user's invitation code and link. Until `secondInvitationEndTime`, they can enter the code of another user. */
export class InviteModel extends record('InviteModel', {
  inviteCount: int,
  inviteCode: text,
  linkUrl: text,
  previouslyOwned: bool,
  secondInvitationEndTime: opt(int),
}) {}

export class InviteUserModel extends record('InviteUserModel', {
  uid: int,
  nick: text,
  avatar: text,
  gender: int,
  diamond: int,
  time: opt(int),
}) {}

export class InviteInfo extends record('InviteInfo', {
  invitedUid: opt(int),
  invitedUserNo: int,
  invitedNick: text,
  avatar: opt(text),
  createTime: text,
  inviteUid: int,
  inviteUserNo: opt(int),
  inviteNick: opt(text),
  activeTime: opt(text),
  diamond: opt(int),
  status: opt(int),
  activeDays: opt(int),
  usdCount: opt(int),
}) {}

export class InviteDetailModel extends record('InviteDetailModel', { total: int, list: mainList(InviteInfo) }) {}
