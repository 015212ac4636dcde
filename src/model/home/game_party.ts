import { SimpleBaseUserInfo } from '#/model/me/base_user_info'
import { UserLevel } from '#/model/me/user_details'
import { bool, int, list, mainList, opt, plainRecord, record, text } from '#/model/record'
import { readTime } from '#/utils/time'

export class GamePartyTagModel extends record('GamePartyTagModel', {
  id: int,
  arName: text,
  enName: text,
  trName: opt(text),
  idName: opt(text),
  tagPic: text,
  seqNo: int,
}) {}

export class GamePartyModel extends plainRecord('GamePartyModel', {
  uid: int,
  roomId: text,
  picUrl: text,
  topic: opt(text),
  description: opt(text),
  /** Duration in minutes. */
  duration: int,
  beginTime: text,
  endTime: text,
  subscribeNum: int,
  enable: int,
  tagIds: opt(text),
  version: opt(int),
  createTime: text,
  updateTime: text,
  createUserInfo: SimpleBaseUserInfo,
  onlineNum: int,
  cancle: bool,
  /** 1: live, 2: not started yet, 3: over, 4: cancelled. */
  status: int,
  partyTags: list(GamePartyTagModel),
  subscribeUserList: list(SimpleBaseUserInfo),
  partyId: int,
  isSubscribe: bool,
  receiveTotalVal: opt(int),
  sendTotalVal: opt(int),
}) {
  get isLive(): boolean {
    return this.status === 1
  }
  get isUpcoming(): boolean {
    return this.status === 2
  }
  get isOver(): boolean {
    return this.status === 3 || this.status === 4
  }
  /** Start time in milliseconds. */
  get beginsAt(): number {
    return readTime(this.beginTime)
  }
  get endsAt(): number {
    return readTime(this.endTime)
  }
  /** Time of the next change of status: the start or the end of the party, in milliseconds. NaN if it is over. */
  get changesAt(): number {
    return this.isUpcoming ? this.beginsAt : this.isLive ? this.endsAt : Number.NaN
  }
}

/** Users who want a reminder when the party starts. */
export class GamePartyFollowerRequest extends record('GamePartyFollowerRequest', {
  total: int,
  list: mainList(SimpleBaseUserInfo),
}) {}

export class GamePartyRankModel extends record('GamePartyRankModel', {
  uid: int,
  userNo: int,
  nick: text,
  avatar: text,
  gender: int,
  countryCode: text,
  giftVal: int,
  giftCount: opt(int),
  giftValReek: int,
  userLevel: opt(UserLevel),
}) {}

/** Ranking of the users who gave or received most at a party. */
export class GamePartyRankRequest extends record('GamePartyRankRequest', {
  total: int,
  list: mainList(GamePartyRankModel),
}) {}

/** A system message about a party. `notifyEvent` is 1 or 2: it starts, 3: it is over, 4: its cover must be replaced. */
export class GamePartyIMModel extends record('GamePartyIMModel', {
  partyId: int,
  notifyEvent: int,
  topic: text,
  roomId: text,
  uid: opt(int),
  settleGold: opt(int),
  settleLv: opt(text),
  receiveTotal: opt(int),
  onlineCount: opt(int),
  /** Start time, in seconds or in milliseconds. `inMilliseconds` converts both. */
  beginTime: opt(int),
  roomNo: opt(int),
  duration: opt(int),
  settlePercent: opt(int),
}) {}
