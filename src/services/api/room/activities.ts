import { GameBigWinResultModel, GameBigWinShowModel } from '#/model/home/game_big_win'
import { GamePartyModel } from '#/model/home/game_party'
import { anyJson } from '#/model/record'
import { FunctionGameRecordListModel, MiningGameRecordModel } from '#/model/room/function_game'
import { LuckyBagConfig, LuckyBagModel, LuckyBagResult } from '#/model/room/lucky'
import { RocketGameModel } from '#/model/room/rocket_game'
import { PkModel } from '#/model/room/room_push'
import {
  data,
  dataOnSuccess,
  get,
  lenientList,
  listOf,
  noParameters,
  post,
  reply,
  reportFailures,
  success,
} from '#/services/api/endpoint'
import { inRoom, ofRoom } from './parameters'

interface LuckyBag {
  roomId: string
  type: number
  gold: number
  numberOfRecipients: number
  /** Time until users can open the bag, in seconds. */
  countdown: number
}
interface PkUser {
  uid: number
  identity: number | null
  micIndex: number
}

const miningWins = get('/api/lobby/playTo/lists', ofRoom, data(MiningGameRecordModel))

/** Endpoints for lucky bags, PK contests, games, parties and music in a room. */
export const activities = {
  luckyBagConfig: get('/api/redPacket/config', ofRoom, dataOnSuccess(LuckyBagConfig, null)),
  luckyBagList: get('/api/redPacket/list', ofRoom, dataOnSuccess(lenientList(LuckyBagModel), [])),
  luckyBagSend: post(
    '/api/redPacket/push',
    ({ roomId, type, gold, numberOfRecipients, countdown }: LuckyBag) => ({
      roomId,
      type,
      gold,
      numberOfRecipients,
      countdown,
    }),
    success,
  ),
  luckyBagGrab: reportFailures(
    null,
    post('/api/redPacket/grab', (luckyBagId: string) => ({ luckyBagId }), dataOnSuccess(LuckyBagResult, null)),
  ),

  getRoomPkInfo: inRoom(
    null,
    get('/api/room/pk/info', (roomId: string, pkId: string | null = null) => ({ roomId, pkId }), data(PkModel)),
  ),
  pkBegin: reportFailures(
    false,
    inRoom(
      false,
      post(
        '/api/room/pk/begin',
        (roomId: string, duration: number, pkUserList: readonly PkUser[]) => ({ roomId, duration, pkUserList }),
        success,
      ),
    ),
  ),
  pkEnd: reportFailures(false, inRoom(false, post('/api/room/pk/over', ofRoom, success))),

  hasActiveRocketByRoomId: get('/api/rocket/room/schedule/hasActiveRocket', ofRoom, data(RocketGameModel)),

  /** Opens or closes a game for everybody in the room. Type 1 is "Win", 2 is "Treasure". */
  doLobbyAction: reportFailures(
    false,
    post(
      '/api/lobby/open',
      (open: boolean, lobbyType: number, roomId: string) => ({ status: open ? 1 : 0, roomId, lobbyType }),
      success,
      'repeatable',
    ),
  ),
  /** Returns the latest wins in a room, or in all rooms if the id is empty. */
  getFunctionLobbyList: get('/api/lobby/lists', ofRoom, listOf(FunctionGameRecordListModel)),
  getLobbyPlayToLists: async (roomId: string) =>
    (await miningWins(roomId)) ?? new MiningGameRecordModel({ roomId, giftIocs: [], playTos: [] }),
  getGameBigWinShow: get('/gameBigWin/getGameBigWinShow', noParameters, data(GameBigWinShowModel)),
  getGameBigWinRankResult: post(
    '/gameBigWin/getGameBigWinRank',
    (gameBigWinId: string, round: number) => ({ gameBigWinId, round }),
    data(GameBigWinResultModel),
    'repeatable',
  ),

  getRoomPartyList: post(
    '/api/room/party/getPartyListByRoomId',
    (roomId: string, history: boolean, pageNum: number) => ({ roomId, history, pageNum }),
    listOf(GamePartyModel),
    'repeatable',
  ),

  /**
   * Lets the user play music in the room. If another user already does, the response has the code `playerTaken`. With
   * `isInsisting`, the user takes over from them instead.
   */
  openPlayerAction: post(
    '/api/room/openPlayer',
    (isInsisting: boolean, roomId: string) => ({ roomId, opType: isInsisting ? 2 : 1 }),
    reply(anyJson),
  ),
  closePlayerAction: post('/api/room/closePlayer', ofRoom, success, 'repeatable'),
}
