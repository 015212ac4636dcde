import { FunctionGameRecordListModel, type MiningGameRecordGiftIcon } from '#/model/room/function_game'
import { RoomApi } from '#/services/api/room_api'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { AsyncRoomState } from '#/services/room_manager/room_state'

interface GameRecord {
  readonly id: number
  /** Its place among those that have come together. */
  readonly turn: number
  readonly win: FunctionGameRecordListModel
}

interface GameRecords {
  /** The latest first. */
  readonly records: readonly GameRecord[]
  /** What can be sent for a win, in the mining game. */
  readonly gifts: readonly MiningGameRecordGiftIcon[]
}

/** As many as stay. */
const MOST = 100

/** The latest wins in a game of the room. */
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
      this.patch(({ records, gifts }) => ({ records: [...latest, ...records].slice(0, MOST), gifts }))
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
