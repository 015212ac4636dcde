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
  /** In minutes. */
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
  /** 1 runs, 2 has not begun, 3 is over, 4 is cancelled. */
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
  get isAhead(): boolean {
    return this.status === 2
  }
  get isOver(): boolean {
    return this.status === 3 || this.status === 4
  }
  /** When it begins and ends, in milliseconds. */
  get beginsAt(): number {
    return readTime(this.beginTime)
  }
  get endsAt(): number {
    return readTime(this.endTime)
  }
  /** When it begins, or ends if it runs. NaN after that. */
  get changesAt(): number {
    return this.isAhead ? this.beginsAt : this.isLive ? this.endsAt : Number.NaN
  }
}

/** Who asked to be reminded. */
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

/** Who gave or received most. */
export class GamePartyRankRequest extends record('GamePartyRankRequest', {
  total: int,
  list: mainList(GamePartyRankModel),
}) {}

/** A notice of the system: 1 and 2 the party begins, 3 it is over, 4 it needs another cover. */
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
  /** In seconds or milliseconds. */
  beginTime: opt(int),
  roomNo: opt(int),
  duration: opt(int),
  settlePercent: opt(int),
}) {}
