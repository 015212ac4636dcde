import { BaseUserInfo } from '#/model/me/base_user_info'
import { bool, enumOf, int, key, list, opt, record, text, type ValueOf } from '#/model/record'

export const UserRoomIdentity = enumOf('UserRoomIdentity', {
  audience: 'ROOM_AUDIENCE',
  manager: 'ROOM_MANAGER',
  owner: 'ROOM_OWNER',
})
export type UserRoomIdentity = ValueOf<typeof UserRoomIdentity>

export class RoomDetailInfo extends record('RoomDetailInfo', {
  roomId: text,
  roomUid: int,
  roomNo: int,
  avatar: opt(text),
  title: text,
  roomTypeValue: int,
  roomDesc: text,
  roomLock: bool,
  roomPasswd: text,
  quickWelcomeStr: text,
  isFollow: bool,
  country: text,
  roomGiftWeekVal: int,
  roomGiftIncomeVal: opt(int),
  hasPrettyNo: opt(bool),
  backgroundUrl: opt(text),
}) {}

export class RoomInfo extends record('RoomInfo', {
  detailInfo: key('roomInfoDTO', RoomDetailInfo),
}) {}

export class RoomUserInfo extends record('RoomUserInfo', {
  userBase: BaseUserInfo,
  roomIdentity: UserRoomIdentity,
  silenceEndTime: opt(int),
  /** The manager who blocked or muted the user. */
  operateUserBase: opt(BaseUserInfo),
  operateRoomIdentity: opt(UserRoomIdentity),
  operateUid: opt(int),
}) {}

export class RoomUserTopInfo extends record('RoomUserTopInfo', {
  roomAudience: list(RoomUserInfo),
  audienceCount: int,
}) {}

export class EnterRoomRequest extends record('EnterRoomRequest', {
  roomId: text,
  roomPasswd: text,
  followUid: int,
  appVersion: text,
}) {}

export class EnterRoomResp extends record('EnterRoomResp', {
  roomId: text,
  identity: UserRoomIdentity,
  agoraToken: opt(text),
  longLinkToken: text,
  silenceEndTime: opt(int),
  status: opt(int),
  lobbyType: opt(int),
  /** Currency of the gift values on the seats. 2: diamonds, otherwise coins. */
  digitalCurrency: opt(int),
}) {}
