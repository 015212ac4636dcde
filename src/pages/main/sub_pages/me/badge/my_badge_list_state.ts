import type { BadgeSpreadModel } from '#/model/me/badge'
import { anyJson } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { AsyncStateObject } from '#/state/state_object'

/** The badges that a user has achieved. */
export class MyBadgeListState extends AsyncStateObject<readonly BadgeSpreadModel[]> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<readonly BadgeSpreadModel[]> {
    const news = longLinkGlobalUserHandlerProvider()
    this.onDispose(news.addSubscriber('GlobalCommonReceiveBadgeEvent', anyJson, () => this.invalidate()))
    return UserApi.getBadgeAchievedList(this.uid)
  }
}
export const myBadgeListStateProvider = MyBadgeListState.provider('myBadgeListStateProvider')
