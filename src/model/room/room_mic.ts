import { bool, int, opt, placedList, plainRecord, record, text } from '#/model/record'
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

/** The seats of a room. A seat that can't be read is shown as locked. */
export const micList = placedList(
  RoomMicModel,
  (position) => new RoomMicModel({ position, isLock: true, isMute: false }),
)

export class RoomMicListModel extends record('RoomMicListModel', { micListInfo: micList }) {}

export class RoomMicOperateResp extends plainRecord('RoomMicOperateResp', {
  roomId: opt(text),
  uid: opt(int),
}) {}
