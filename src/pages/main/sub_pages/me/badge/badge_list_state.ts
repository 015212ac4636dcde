import type { BadgeModel } from '#/model/me/badge'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** All badges of a type, including those that the user hasn't earned yet. */
export class BadgeListState extends AsyncStateObject<readonly BadgeModel[]> {
  constructor(readonly type: number) {
    super()
  }

  build(): Promise<readonly BadgeModel[]> {
    return UserApi.getBadgeModelList(this.type)
  }
}
export const badgeListStateProvider = BadgeListState.provider('badgeListStateProvider')
