import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UserWearMedal } from '#/model/me/user_details'
import { isComplete } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

const emptySlot = new UserWearMedal({ id: '', icon: '', sortingOrder: 0 })

/** Number of badges that users with a high noble grade can wear, by the id of the grade. All other users can wear 3. */
const most: Readonly<Record<number, number>> = { 4: 6, 5: 8, 6: 10 }
/** Returns how many badges a user can wear. It depends on their noble grade. */
export const mostBadgesOf = (user: BaseUserInfo | undefined): number =>
  most[user?.userLevel?.aristocracyLevel ?? 0] ?? 3

/** Badges that the signed-in user wears, followed by empty slots for those that they could add. */
export class WearBadgeListState extends AsyncStateObject<readonly UserWearMedal[]> {
  async build(): Promise<readonly UserWearMedal[]> {
    const { userBaseInfo: me } = this.watch(myUserInfoProvider()).value ?? (await myUserInfoProvider().future)
    const worn = me.userWearMedalVOS ?? []
    if (!this.value) this.setTemporarily(withEmptySlots(worn, mostBadgesOf(me)))
    const places = await UserApi.getBadgeWearingNum().catch(() => 0)
    return withEmptySlots(worn, places || mostBadgesOf(me))
  }

  /**
   * Returns the worn badges, so that the user can change them. Rejects if the data of a badge are invalid: it would be
   * missing in the list, so saving would take it off.
   */
  async worn(): Promise<readonly UserWearMedal[]> {
    const { length } = await this.ensureLoaded()
    const { userBaseInfo: me } = await myUserInfoProvider().future
    const worn = me.userWearMedalVOS ?? []
    if (!isComplete(worn)) throw new TypeError('A worn badge is invalid. Saving the others would take it off')
    return worn.slice(0, Math.min(length, mostBadgesOf(me)))
  }
}
export const wearBadgeListStateProvider = WearBadgeListState.provider('wearBadgeListStateProvider')

/** Adds empty slots to the badges until there are `places` of them. */
export const withEmptySlots = (worn: readonly UserWearMedal[], places: number): readonly UserWearMedal[] => [
  ...worn,
  ...Array<UserWearMedal>(Math.max(0, places - worn.length)).fill(emptySlot),
]
