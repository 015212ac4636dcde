import { int, list, opt, record, text } from '#/model/record'

const win = {
  gameId: opt(int),
  uid: opt(int),
  avatar: opt(text),
  nick: opt(text),
  win: opt(int),
  multiple: opt(int),
  icon: opt(text),
}

/** A win in the mining game. */
export class MiningGameRecordListModel extends record('MiningGameRecordListModel', win) {}

export class MiningGameRecordGiftIcon extends record('MiningGameRecordGiftIcon', {
  icon: opt(text),
  giftId: opt(int),
  price: opt(int),
}) {}

export class MiningGameRecordModel extends record('MiningGameRecordModel', {
  roomId: opt(text),
  giftIocs: opt(list(MiningGameRecordGiftIcon)),
  playTos: opt(list(MiningGameRecordListModel)),
}) {}

/** A win in the game "Win", in this room or another one. */
export class FunctionGameRecordListModel extends record('FunctionGameRecordListModel', {
  ...win,
  gameUrl: opt(text),
  countryCodes: opt(list(text)),
}) {}
