import type { StrategyPushConfigModel, StrategyPushDataModel, StrategyPushTimesCount } from '#/model/home/strategy_push'
import { UserRoomIdentity } from '#/model/room/room_info'
import { CommonApi } from '#/services/api/common_api'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { AsyncStateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { showStrategyPush } from './show_strategy_push'

export type StrategyEvent =
  'NEW_USER_IN_ROOM' | 'RECOMMEND_IN_ROOM' | 'HOST_SIDE_GAME_HALL' | 'HOST_INVITATION_ROOM_GAME'

/**
 * Recommends rooms and games to the user, by rules of the server. A rule belongs to an event, such as entering a room.
 * Each of its steps is due some seconds after the event, and only then the server is asked what to recommend.
 */
export class StrategyPushController extends AsyncStateObject<readonly StrategyPushConfigModel[]> {
  #armed = new Map<StrategyEvent, readonly Unsubscribe[]>()
  /** Events for which a recommendation is open, or waits until the user isn't busy. */
  #offered = new Set<StrategyEvent>()

  /** Loads the rules at each sign-in. Timers from before are cancelled. If loading fails, the old rules stay. */
  async build(): Promise<readonly StrategyPushConfigModel[]> {
    this.#offered = new Set()
    if (!this.watch(authenticationIsLoginProvider())) return []
    try {
      return await CommonApi.getStrategyPushConfig()
    } catch (error) {
      Logger.network('strategy_push_config_failed', 'getStrategyPushConfig error', error)
      return this.value ?? []
    }
  }

  triggerUserInRoomTimer(): Promise<void> {
    return this.#startTimers('NEW_USER_IN_ROOM')
  }

  triggerRecommendedUserInRoomTimer(): Promise<void> {
    return this.#startTimers('RECOMMEND_IN_ROOM')
  }

  /**
   * Starts the timers for games in a room. Its owner will be offered to open the game lobby for everybody. For other
   * users, a game will open.
   */
  triggerGameTimer(roomId: string): Promise<void> {
    const isOwner = roomIdentifyProvider(roomId).value === UserRoomIdentity.owner
    return this.#startTimers(isOwner ? 'HOST_SIDE_GAME_HALL' : 'HOST_INVITATION_ROOM_GAME')
  }

  /**
   * Restarts the timers for the steps of an event's rule. If several steps have the same time, only the last one
   * counts.
   */
  async #startTimers(event: StrategyEvent) {
    const rule = (await this.future).find(({ eventType }) => eventType === event)
    const steps = new Map(rule?.timesCount?.map((step) => [step.timer ?? 0, step]))
    for (const end of this.#armed.get(event) ?? []) end()
    const timers = [...steps]
      .filter(([seconds]) => seconds > 0)
      .map(([seconds, step]) => this.after(1000 * (seconds + 1), () => void this.#runStep(event, step)))
    this.#armed.set(event, timers)
  }

  /**
   * Runs when a step is due. Requests a recommendation and shows it. If it can't be shown, reports that to the server.
   */
  async #runStep(event: StrategyEvent, step: StrategyPushTimesCount) {
    const room = roomManagerProvider()
    try {
      const offer = await CommonApi.getStrategyPushData(event, step, room.currentRoomID)
      const isSignedIn = authenticationIsLoginProvider().state
      if (!offer || !isSignedIn || (await this.#show(event, offer))) return
      await CommonApi.strategyThrowAway(event, step, room.currentRoomID)
    } catch (error) {
      Logger.network('api_request_failed', `StrategyPushController ${event} error`, error)
    }
  }

  /**
   * Shows a recommendation. Returns false if another one for the same event is open or waiting: a user who was busy for
   * long would otherwise get many in a row.
   */
  async #show(event: StrategyEvent, offer: StrategyPushDataModel) {
    const offered = this.#offered
    if (offered.has(event)) return false
    offered.add(event)
    return showStrategyPush(event, offer).finally(() => offered.delete(event))
  }
}
export const strategyPushControllerProvider = StrategyPushController.provider('strategyPushControllerProvider')
