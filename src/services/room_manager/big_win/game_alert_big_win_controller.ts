import { type GameBigWinShowModel, RoomLobbyBigWinPushModel } from '#/model/home/game_big_win'
import { RoomApi } from '#/services/api/room_api'
import { longLinkGlobalLobbyHandlerProvider } from '#/services/long_link/handlers/long_link_global_lobby_handler'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { StateObject } from '#/state/state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'

/**
 * The server's number for the position "big wins" in the app. Big wins are only shown if it offers `gameGrandPrize`
 * there.
 */
const PLACE = 17
/**
 * Milliseconds that a new status waits if the user has just won and has a web game open. The game congratulates them
 * during that time.
 */
const CELEBRATION = 15_000

/** Phases of a big win, as the server numbers them. */
export const BigWinStatus = { announced: 1, shared: 2, paid: 3, closed: 4 }

/** Returns whether the server offers big wins. Always false while an app store reviews this version. */
export async function hasBigWins(): Promise<boolean> {
  if (deviceDataProvider().state?.isVersionAuditing) return false
  const games = functionGameControllerProvider(roomManagerProvider().currentRoomID)
  return games.offers(VomoGameMicAreaModelType.gameGrandPrize, PLACE)
}

/** The current big win: a prize in coins that the players of a web game share. Null if there is none. */
export class GameAlertBigWinController extends StateObject<RoomLobbyBigWinPushModel | null> {
  #received = 0
  #shown = 0

  build(): RoomLobbyBigWinPushModel | null {
    this.onDispose(functionGameControllerProvider('').listen())
    const [lobby, user] = [longLinkGlobalLobbyHandlerProvider(), longLinkGlobalUserHandlerProvider()]
    this.onDispose(
      lobby.addSubscriber('RoomLobbyBigWinStatusEvent', RoomLobbyBigWinPushModel, (news) => {
        const isWinner = this.state?.status === BigWinStatus.shared && this.state.userWinCoins !== null
        this.#receive(news, isWinner && GameBrowserPage.isExist() ? CELEBRATION : 0)
      }),
    )
    this.onDispose(
      user.addSubscriber('RoomLobbyBigWinPrizeEvent', RoomLobbyBigWinPushModel, (news) => this.#receive(news)),
    )
    return null
  }

  /**
   * Loads the current big win into the state, and returns it. Null means that there is none. If the request fails,
   * rejects and keeps the former state.
   */
  async getBigWinShow(): Promise<GameBigWinShowModel | null> {
    const number = ++this.#received
    const show = await this.keepAliveDuring(RoomApi.getGameBigWinShow())
    this.#apply(number, show?.toPush() ?? null)
    return show
  }

  async #receive(news: RoomLobbyBigWinPushModel, delay = 0) {
    const number = ++this.#received
    if (await this.keepAliveDuring(hasBigWins())) this.after(delay, () => this.#apply(number, news))
  }

  /**
   * Sets the state, unless a later push or response has set it already: `#receive` delays some. `number` is their
   * order.
   */
  #apply(number: number, news: RoomLobbyBigWinPushModel | null) {
    if (number < this.#shown) return
    this.#shown = number
    this.state = news?.gameBigWinId ? news : null
  }
}
export const gameAlertBigWinControllerProvider = GameAlertBigWinController.provider('gameAlertBigWinControllerProvider')

/** Loads the current big win when the user enters a room, and after each reconnect. */
export class BigWinOnEntry extends AsyncRoomState<GameBigWinShowModel | null> {
  build(): Promise<GameBigWinShowModel | null> {
    this.reloadAfterReconnect()
    return this.whenSubscribed(() => gameAlertBigWinControllerProvider().getBigWinShow())
  }
}
export const bigWinOnEntryProvider = BigWinOnEntry.provider('bigWinOnEntryProvider')
