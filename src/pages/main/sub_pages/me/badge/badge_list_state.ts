import type { BadgeModel } from '#/model/me/badge'
import { anyJson } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { PushedState } from '#/services/long_link/pushed_state'

/** All badges of a type, including those that the user hasn't earned yet. */
export class BadgeListState extends PushedState<readonly BadgeModel[]> {
  constructor(readonly type: number) {
    super()
  }

  protected get channel() {
    return longLinkGlobalUserHandlerProvider()
  }

  build(): Promise<readonly BadgeModel[]> {
    this.onPush('GlobalCommonReceiveBadgeEvent', anyJson, () => this.invalidate())
    return UserApi.getBadgeModelList(this.type)
  }
}
export const badgeListStateProvider = BadgeListState.provider('badgeListStateProvider')
