import { BaseUserInfo } from '#/model/me/base_user_info'
import { UserPropInfoDTOUserPropInfoDTO } from '#/model/me/user_details'
import { bool, int, opt, plainRecord, real, record, text } from '#/model/record'
import { RocketGameModel } from '#/model/room/rocket_game'
import { RoomUserTopInfo } from '#/model/room/room_info'

export class HomeListModel extends record('HomeListModel', {
  roomId: text,
  roomNo: int,
  cover: opt(text),
  title: text,
  online: int,
  score: real,
  country: text,
  uid: int,
  type: int,
  isPk: bool,
  audienceTop5: opt(RoomUserTopInfo),
  roomFrame: opt(UserPropInfoDTOUserPropInfoDTO),
  hot: opt(int),
  gid: opt(int),
  nameAr: opt(text),
  nameEn: opt(text),
  thereOneLuckyBox: opt(bool),
  hotStr: opt(text),
  inMicNum: opt(int),
  rocketRoomScheduleInfoListResp: opt(RocketGameModel),
  isGameSquare: opt(bool),
}) {}

export class FriendRoomModel extends record('FriendRoomModel', {
  type: int,
  roomId: text,
  uid: int,
  avatar: opt(text),
  title: text,
  roomDesc: text,
  roomTypeValue: int,
  inMicNum: int,
  userBaseInfo: BaseUserInfo,
  rocketRoomScheduleInfoListResp: opt(RocketGameModel),
  label: opt(int),
}) {}

export class SearchRoomResult extends plainRecord('SearchRoomResult', {
  roomId: text,
  roomUid: int,
  roomNo: int,
  avatar: opt(text),
  title: text,
  roomTypeValue: int,
  countryCode: text,
  hasPrettyNo: opt(bool),
}) {}
