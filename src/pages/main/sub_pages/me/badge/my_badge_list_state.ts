import type { BadgeSpreadModel } from '#/model/me/badge'
import { anyJson } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { PushedState } from '#/services/long_link/pushed_state'

/** Badges that a user has earned. */
export class MyBadgeListState extends PushedState<readonly BadgeSpreadModel[]> {
  constructor(readonly uid: number) {
    super()
  }

  protected get channel() {
    return longLinkGlobalUserHandlerProvider()
  }

  build(): Promise<readonly BadgeSpreadModel[]> {
    this.onPush('GlobalCommonReceiveBadgeEvent', anyJson, () => this.invalidate())
    return UserApi.getBadgeAchievedList(this.uid)
  }
}
export const myBadgeListStateProvider = MyBadgeListState.provider('myBadgeListStateProvider')
