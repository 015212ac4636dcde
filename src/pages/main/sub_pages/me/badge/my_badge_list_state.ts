import type { BadgeSpreadModel } from '../../../../../model/me/badge'
import { UserApi } from '../../../../../services/api/user_api'
import { AsyncStateObject } from '../../../../../state/state_object'

/** The badges that a user has achieved. */
export class MyBadgeListState extends AsyncStateObject<readonly BadgeSpreadModel[]> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<readonly BadgeSpreadModel[]> {
    return UserApi.getBadgeAchievedList(this.uid)
  }
}
export const myBadgeListStateProvider = MyBadgeListState.provider('myBadgeListStateProvider')
