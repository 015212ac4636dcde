import { bool, int, list, opt, record, text } from '#/model/record'

/** The current big win, in a push. */
export class RoomLobbyBigWinPushModel extends record('RoomLobbyBigWinPushModel', {
  gameBigWinId: opt(text),
  gameId: opt(text),
  gameUrl: opt(text),
  gameName: opt(text),
  gameIcon: opt(text),
  bigWinTotalCoins: opt(int),
  userWinCoins: opt(int),
  winRoundCount: opt(int),
  status: opt(int),
  curRound: opt(int),
  showScreen: opt(bool),
}) {}

export class GameBigWinInfoModel extends record('GameBigWinInfoModel', {
  gameBigWinId: opt(text),
  gameId: opt(text),
  gameType: opt(text),
  gameUrl: opt(text),
  gameName: opt(text),
  gameIcon: opt(text),
  bigWinTotalCoins: opt(int),
  bigWinUsers: opt(int),
  afterRound: opt(int),
  afterMinutes: opt(int),
  roundWinCoins: opt(int),
  winRoundCount: opt(int),
  curRound: opt(int),
  nextStatusTime: opt(int),
}) {}

/** The current big win, in a response. */
export class GameBigWinShowModel extends record('GameBigWinShowModel', {
  status: opt(int),
  nextStatusTime: opt(int),
  gameBigWinInfoVO: opt(GameBigWinInfoModel),
}) {
  /** Converts it to the format of the push. */
  toPush(): RoomLobbyBigWinPushModel {
    return RoomLobbyBigWinPushModel.fromJson({ ...this.gameBigWinInfoVO, status: this.status })
  }
}

export class GameBigWinUser extends record('GameBigWinUser', {
  avatar: opt(text),
  nick: opt(text),
  gameWinCoins: opt(int),
  bigWinCoins: opt(int),
  orderNum: opt(int),
}) {}

export class GameBigWinResultModel extends record('GameBigWinResultModel', {
  winUserList: opt(list(GameBigWinUser)),
  bigWinUserVO: opt(GameBigWinUser),
}) {}
