import { BaseUserInfo } from '#/model/me/base_user_info'
import { bool, int, jsonObject, list, mainList, opt, plainRecord, record, text } from '#/model/record'
import { UserRoomIdentity } from './room_info'

export class PkUserModel extends record('PkUserModel', {
  userInfo: BaseUserInfo,
  contributorList: opt(list(BaseUserInfo)),
  pkScore: int,
  /** 1: red side, 2: blue side. */
  identity: opt(int),
}) {}

export class PkInfoModel extends record('PkInfoModel', {
  pkId: text,
  /** Time when the battle ends, in milliseconds since 1970. */
  countdown: int,
  pkMap: mainList(PkUserModel),
}) {}

export class PkModel extends record('PkModel', {
  /** 1: the battle starts. 2: scores have changed. 3: it was stopped. 4: it is over, with a result. */
  eventType: opt(int),
  pkInfo: opt(PkInfoModel),
}) {}

export class RoomClearnModel extends record('RoomClearnModel', {
  identity: UserRoomIdentity,
  uid: int,
  nick: text,
}) {}

export class RoomKickModel extends record('RoomKickModel', {
  msg: opt(text),
  roomId: text,
  from: opt(jsonObject),
  event: text,
}) {}

export class RoomInfoLinkModel extends record('RoomInfoLinkModel', {
  id: text,
  uid: int,
  roomNo: int,
  avatar: text,
  title: text,
  type: int,
  valid: bool,
  roomDesc: text,
  manageMax: int,
  createTime: int,
  updateTime: int,
  isLock: bool,
  lockPasswd: text,
  quickWelcomeStr: text,
  recType: int,
  backgroundUrl: opt(text),
}) {}

export class RoomUpdateInfoMsg extends record('RoomUpdateInfoMsg', {
  event: text,
  room: RoomInfoLinkModel,
}) {}

export class RoomGameAwardModel extends plainRecord('RoomGameAwardModel', {
  userBaseInfo: opt(BaseUserInfo),
  winAmount: opt(int),
  multiple: opt(int),
  duration: opt(int),
  /** Game of the room. 1: "Win", 2: "Treasure". */
  lobbyType: opt(int),
  gift: opt(int),
  icon: opt(text),
  id: opt(int),
}) {}

export class RoomUserIdentityUpdateModel extends record('RoomUserIdentityUpdateModel', {
  uid: int,
  /** 1000: manager, 2000: owner, otherwise audience. */
  roomIdentity: int,
  authorityNick: opt(text),
}) {}

export class RoomGiftStreamUpdateModel extends record('RoomGiftStreamUpdateModel', {
  roomId: text,
  roomWeekVal: int,
}) {}
