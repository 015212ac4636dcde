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
 * Rooms and games that the server has the application offer by itself. A rule has steps, each due some seconds after the
 * event that it is about; what to offer is asked for when a step is due.
 */
export class StrategyPushController extends AsyncStateObject<readonly StrategyPushConfigModel[]> {
  #armed = new Map<StrategyEvent, readonly Unsubscribe[]>()
  /** What waits for the user's time, or shows. */
  #offered = new Set<StrategyEvent>()

  /** Anew at each sign-in. All that is armed ends with the old one. */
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
    return this.#arm('NEW_USER_IN_ROOM')
  }

  triggerRecommendedUserInRoomTimer(): Promise<void> {
    return this.#arm('RECOMMEND_IN_ROOM')
  }

  /** The owner of a room is offered to open a game for all, the others to play. */
  triggerGameTimer(roomId: string): Promise<void> {
    const isOwner = roomIdentifyProvider(roomId).value === UserRoomIdentity.owner
    return this.#arm(isOwner ? 'HOST_SIDE_GAME_HALL' : 'HOST_INVITATION_ROOM_GAME')
  }

  /** Starts the steps of a rule over. Of those due at the same time the last one counts. */
  async #arm(event: StrategyEvent) {
    const rule = (await this.future).find(({ eventType }) => eventType === event)
    const steps = new Map(rule?.timesCount?.map((step) => [step.timer ?? 0, step]))
    for (const end of this.#armed.get(event) ?? []) end()
    const timers = [...steps]
      .filter(([seconds]) => seconds > 0)
      .map(([seconds, step]) => this.after(1000 * (seconds + 1), () => void this.#take(event, step)))
    this.#armed.set(event, timers)
  }

  /** The server hears of what couldn't be shown. */
  async #take(event: StrategyEvent, step: StrategyPushTimesCount) {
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

  /** One offer of a kind at a time: whoever was busy for long doesn't meet a row of them. */
  async #show(event: StrategyEvent, offer: StrategyPushDataModel) {
    const offered = this.#offered
    if (offered.has(event)) return false
    offered.add(event)
    return showStrategyPush(event, offer).finally(() => offered.delete(event))
  }
}
export const strategyPushControllerProvider = StrategyPushController.provider('strategyPushControllerProvider')
