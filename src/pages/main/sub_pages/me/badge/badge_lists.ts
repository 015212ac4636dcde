import type { BadgeModel, BadgeSpreadModel } from '#/model/me/badge'
import { anyJson } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { PushedState } from '#/services/long_link/pushed_state'

/** List that is loaded again when the signed-in user earns a badge. */
abstract class BadgeList<T> extends PushedState<readonly T[]> {
  protected abstract load(): Promise<readonly T[]>

  protected get channel() {
    return longLinkGlobalUserHandlerProvider()
  }

  build(): Promise<readonly T[]> {
    this.onPush('GlobalCommonReceiveBadgeEvent', anyJson, () => this.invalidate())
    return this.load()
  }
}

/** Badges that a user has earned. */
export class MyBadgeListState extends BadgeList<BadgeSpreadModel> {
  constructor(readonly uid: number) {
    super()
  }

  protected load() {
    return UserApi.getBadgeAchievedList(this.uid)
  }
}
export const myBadgeListStateProvider = MyBadgeListState.provider('myBadgeListStateProvider')

/** All badges of a type, including those that the user hasn't earned yet. */
export class BadgeListState extends BadgeList<BadgeModel> {
  constructor(readonly type: number) {
    super()
  }

  protected load() {
    return UserApi.getBadgeModelList(this.type)
  }
}
export const badgeListStateProvider = BadgeListState.provider('badgeListStateProvider')
