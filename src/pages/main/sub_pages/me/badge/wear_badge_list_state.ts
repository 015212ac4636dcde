import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UserWearMedal } from '#/model/me/user_details'
import { isComplete } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

const free = new UserWearMedal({ id: '', icon: '', sortingOrder: 0 })

/** By the grade in the aristocracy. */
const most: Readonly<Record<number, number>> = { 4: 6, 5: 8, 6: 10 }
/** How many badges a user may wear at most. */
export const mostBadgesOf = (user: BaseUserInfo | undefined): number =>
  most[user?.userLevel?.aristocracyLevel ?? 0] ?? 3

/** The badges that the signed-in user wears, then his free places. */
export class WearBadgeListState extends AsyncStateObject<readonly UserWearMedal[]> {
  async build(): Promise<readonly UserWearMedal[]> {
    const { userBaseInfo: me } = this.watch(myUserInfoProvider()).value ?? (await myUserInfoProvider().future)
    const worn = me.userWearMedalVOS ?? []
    if (!this.value) this.setTemporarily(withFree(worn, mostBadgesOf(me)))
    const places = await UserApi.getBadgeWearingNum().catch(() => 0)
    return withFree(worn, places || mostBadgesOf(me))
  }

  /** The worn badges, for the user to change. Fails if one can't be read: saving the others would take it off. */
  async worn(): Promise<readonly UserWearMedal[]> {
    const { length } = await this.ensureLoaded()
    const { userBaseInfo: me } = await myUserInfoProvider().future
    const worn = me.userWearMedalVOS ?? []
    if (!isComplete(worn)) throw new TypeError('a worn badge can’t be read')
    return worn.slice(0, Math.min(length, mostBadgesOf(me)))
  }
}
export const wearBadgeListStateProvider = WearBadgeListState.provider('wearBadgeListStateProvider')

/** Fills up the row to so many places. */
export const withFree = (worn: readonly UserWearMedal[], places: number): readonly UserWearMedal[] => [
  ...worn,
  ...Array<UserWearMedal>(Math.max(0, places - worn.length)).fill(free),
]
