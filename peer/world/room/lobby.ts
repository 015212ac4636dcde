import { randomItem } from '#/utils/numbers'
import gifts from '../../files/demo/gifts.json'
import { push } from '../../link'
import { get, int, MINUTE, now, origin, post, text, users } from '../../peer'
import { room, staffOnly } from './rooms'

/** The positions at which each type of game is offered. A type can have more than one row. */
const games: [type: number, positions: number[]][] = [
  [1, [1, 2, 7, 18]],
  [2, [1, 2, 7]],
  [4, [10]],
  [4, [11]],
  [7, [16]],
  [8, [17, 22]],
  [11, [23]],
]
get('/api/resource/function2', { roomId: text }, () =>
  games.map(([type, positions]) => ({
    type,
    list: positions.map((position) => ({ id: 100 * type + position, position })),
  })),
)

post('/api/lobby/open', { roomId: text, status: int, lobbyType: int }, ({ roomId, status, lobbyType, user }) => {
  staffOnly(room(roomId), user)
  room(roomId).lobby = { status, lobbyType: status && lobbyType }
  push(`room:${roomId}`, 'RoomLobbyStatusEvent', { status, lobbyType })
})

/** Returns the latest wins, each by another user. */
const wins = () =>
  [...users.values()].slice(0, 12).map(({ uid, nick, avatar }, i) => ({
    gameId: 1,
    uid,
    nick,
    avatar,
    win: [500, 1200, 300, 8800][i % 4]! * (1 + i),
    multiple: [2, 5, 3, 50][i % 4],
    icon: `${origin}/demo/${gifts[i]!.icon}`,
    gameUrl: `${origin}/h5/game/`,
  }))
/** Announces a win in the game that is open in a room. Does nothing if none is open. */
export function announceRoomWin(roomId: string, uid: number): void {
  const { status, lobbyType } = room(roomId).lobby
  const win = wins().find((win) => win.uid === uid) ?? wins()[uid % 12]!
  const award = { ...win, userBaseInfo: users.get(win.uid), winAmount: win.win }
  if (status) push(`room:${roomId}`, lobbyType === 1 ? 'RoomGameAwardEvent' : 'RoomGameAwardEvent2', award)
}
get('/api/lobby/lists', { roomId: text }, wins)
/** Announces a random win to everybody. */
export function announceWin(): void {
  push('global_lobby', 'RoomLobbyWinEvent', JSON.stringify(randomItem(wins())))
}
get('/api/lobby/playTo/lists', { roomId: text }, ({ roomId }) => ({
  roomId,
  giftIocs: gifts.slice(0, 4).map(({ icon, price }, i) => ({ icon: `${origin}/demo/${icon}`, giftId: 101 + i, price })),
  playTos: wins(),
}))

const ROUNDS = 5
/**
 * Returns the state of the big win. Every ten minutes, a game shares a prize among its players: it is announced for
 * four minutes, then paid out in five rounds of one minute.
 */
function bigWin() {
  const minute = Math.floor(now() / MINUTE) % 10
  const status = minute < 4 ? 1 : minute < 4 + ROUNDS ? 2 : 4
  const left = status === 1 ? 4 - minute : 1
  const nextStatusTime = (Math.floor(now() / MINUTE) + left) * MINUTE
  const game = {
    gameUrl: `${origin}/h5/game/`,
    gameName: 'Heads or tails',
    gameIcon: `${origin}/demo/covers/games.webp`,
  }
  const prize = { bigWinTotalCoins: 100_000, winRoundCount: ROUNDS, curRound: status === 2 ? minute - 3 : 1 }
  return { status, nextStatusTime, info: { gameBigWinId: `${Math.floor(now() / MINUTE / 10)}`, ...game, ...prize } }
}
get('/gameBigWin/getGameBigWinShow', {}, () => {
  const { status, nextStatusTime, info } = bigWin()
  const rounds = { bigWinUsers: 10, afterRound: 3, roundWinCoins: 20_000, nextStatusTime }
  return { status, nextStatusTime, gameBigWinInfoVO: { ...info, ...rounds } }
})
/** Sends the state of the big win to everybody. */
export function announceBigWin(showScreen = bigWin().status === 1): void {
  const { status, info } = bigWin()
  push('global_lobby', 'RoomLobbyBigWinStatusEvent', { ...info, status, showScreen })
}
post('/gameBigWin/getGameBigWinRank', { gameBigWinId: text, round: int }, ({ round }) => {
  const { status, info } = bigWin()
  if (round > (status === 4 ? ROUNDS : info.curRound - 1)) return { winUserList: [] }
  const winUserList = wins()
    .slice(round, round + 3)
    .map(({ avatar, nick, win }, i) => ({
      avatar,
      nick,
      gameWinCoins: win,
      bigWinCoins: 9000 - 2500 * i,
      orderNum: i + 1,
    }))
  return { winUserList }
})
