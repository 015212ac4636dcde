import { FunctionGameRecordListModel, type MiningGameRecordGiftIcon } from '#/model/room/function_game'
import { RoomApi } from '#/services/api/room_api'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { AsyncRoomState } from '#/services/room_manager/room_state'

interface GameRecord {
  readonly id: number
  /** Index among the wins that arrived together. They slide in one after the other. */
  readonly turn: number
  readonly win: FunctionGameRecordListModel
}

interface GameRecords {
  /** The latest wins, newest first. */
  readonly records: readonly GameRecord[]
  /** Gifts with which users play the mining game. Empty for other games. */
  readonly gifts: readonly MiningGameRecordGiftIcon[]
}

/** Maximum number of wins in the list. */
const MAX_RECORDS = 100

/** The latest wins in one of the room's games. New wins are added as they happen. */
export class GameRecordList extends AsyncRoomState<GameRecords> {
  #serial = 0

  constructor(
    roomId: string,
    readonly game: VomoGameMicAreaModelType,
  ) {
    super(roomId)
  }

  async build(): Promise<GameRecords> {
    const isWin = this.game === VomoGameMicAreaModelType.gameDefault
    this.onPush(isWin ? 'RoomGameAwardEvent' : 'RoomGameAwardEvent2', FunctionGameRecordListModel, (win) => {
      if (!canShowPrizeNotification(win)) return
      const latest = this.#number([win])
      this.patch(({ records, gifts }) => ({ records: [...latest, ...records].slice(0, MAX_RECORDS), gifts }))
    })
    if (isWin) {
      const wins = await RoomApi.getFunctionLobbyList(this.roomId)
      return { records: this.#number(wins), gifts: [] }
    }
    const { playTos, giftIocs } = await RoomApi.getLobbyPlayToLists(this.roomId)
    const wins = playTos?.map((win) => new FunctionGameRecordListModel({ ...win, gameUrl: null, countryCodes: null }))
    return { records: this.#number(wins ?? []), gifts: giftIocs ?? [] }
  }

  #number = (wins: readonly FunctionGameRecordListModel[]): readonly GameRecord[] =>
    wins.map((win, turn) => ({ id: ++this.#serial, turn, win }))
}
export const gameRecordListProvider = GameRecordList.provider('gameRecordListProvider')
