import { UserWearMedal } from '../../../../../model/me/user_details'
import { UserApi } from '../../../../../services/api/user_api'
import { myUserInfoProvider } from '../../../../../services/state_manager/my_user_info'
import { AsyncStateObject } from '../../../../../state/state_object'

const free = new UserWearMedal({ id: '', icon: '', sortingOrder: 0 })

/** The badges that the signed-in user wears, then his free places. */
export class WearBadgeListState extends AsyncStateObject<readonly UserWearMedal[]> {
  async build(): Promise<readonly UserWearMedal[]> {
    const worn = this.watch(myUserInfoProvider()).value?.userBaseInfo.userWearMedalVOS ?? []
    const places = await UserApi.getBadgeWearingNum()
    return [...worn, ...Array<UserWearMedal>(Math.max(0, places - worn.length)).fill(free)]
  }
}
export const wearBadgeListStateProvider = WearBadgeListState.provider('wearBadgeListStateProvider')
