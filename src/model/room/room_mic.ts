import { bool, int, mainList, opt, plainRecord, record, text } from '#/model/record'
import { RoomUserInfo } from './room_info'

export class RoomMicModel extends record('RoomMicModel', {
  position: int,
  roomUserBaseDto: opt(RoomUserInfo),
  timestamp: opt(int),
  isLock: bool,
  isMute: bool,
  isNeedShowWelcome: opt(bool),
  charmValue: opt(int),
}) {}

export class RoomMicListModel extends record('RoomMicListModel', {
  micListInfo: mainList(RoomMicModel),
}) {}

export class RoomMicOperateResp extends plainRecord('RoomMicOperateResp', {
  roomId: opt(text),
  uid: opt(int),
}) {}
