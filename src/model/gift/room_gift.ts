import { BaseUserInfo } from '#/model/me/base_user_info'
import { bool, enumOf, int, list, mainList, opt, or, record, text, type ValueOf } from '#/model/record'

export const SendType = enumOf('SendType', { single: 1, onMic: 2, onRoom: 3, room: 4, multi: 6 })
export type SendType = ValueOf<typeof SendType>

export class SendRoomGiftRequest extends record('SendRoomGiftRequest', {
  targetUids: opt(list(int)),
  sendType: SendType,
  roomId: text,
  giftId: int,
  giftCount: int,
  /** 1: paid with coins. 2: taken from the backpack. */
  giftSource: int,
  comboId: text,
  comboCount: int,
  price: int,
  userBackpackId: opt(int),
}) {}

/** The gift in a push to a room. */
export class RoomMsgGiftModel extends record('RoomMsgGiftModel', {
  id: int,
  name: text,
  icon: text,
  animationUrl: opt(text),
  animationType: opt(int),
  state: opt(int),
  levelType: int,
  /** 2: a small gift. It flies to the seats of the receivers, and its animation doesn't fill the screen. */
  giftType: int,
  price: int,
  preLoad: opt(int),
  deleteFlag: opt(int),
  cornerMark: text,
  startTime: opt(int),
  endTime: opt(int),
  weight: opt(int),
  createTime: opt(int),
  modifyTime: opt(int),
  createUid: opt(int),
  createBy: opt(text),
  modifyUid: opt(int),
  modifyBy: opt(text),
  remark: opt(text),
  isCombo: int,
  direction: opt(int),
}) {}

/** A push that tells everybody in a room about a sent gift. */
export class RoomScreenGiftMsg extends record('RoomScreenGiftMsg', {
  gift: RoomMsgGiftModel,
  count: int,
  giftCount: int,
  comboCount: int,
  giftSource: int,
  sendType: SendType,
  gold: int,
  uids: mainList(int),
  event: text,
  uid: int,
  userInfo: BaseUserInfo,
  targetUsers: opt(BaseUserInfo),
  isHideLuckyGift: or(bool, false),
  isLuckyGift: or(bool, false),
  playWinGoldCount: or(bool, false),
  totalCoinCount: or(int, 0),
  totalGiftCount: or(int, 0),
  comboId: or(text, ''),
  roomId: or(text, ''),
}) {}

/** A line in a room's chat about a sent gift. */
export class SendGiftMsgModel extends record('SendGiftMsgModel', {
  targetUser: opt(BaseUserInfo),
  giftIcon: text,
  giftId: int,
  giftNum: int,
  comboTimes: int,
  sendType: SendType,
  isCombo: int,
  receivingGiftsPeople: opt(int),
}) {}

export class Contributor extends record('Contributor', {
  uid: opt(int),
  avatar: opt(text),
  rule: opt(text),
  nickName: opt(text),
  charmValue: opt(int),
}) {}

/** The charm value of a user on a seat (the value of the gifts they got there), and the users who gave them. */
export class CharmInfo extends record('CharmInfo', {
  charmValue: opt(int),
  myContributor: opt(int),
  ratio: opt(int),
  rule: opt(text),
  contributors: opt(list(Contributor)),
}) {}
