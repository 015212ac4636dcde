import type { SweetHomeModel } from '#/model/me/sweet_home'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** The closest partner of a user; null if there is none. */
export class SweetHome extends AsyncStateObject<SweetHomeModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<SweetHomeModel | null> {
    return UserApi.highestIntimacyInfo(this.uid)
  }
}
export const sweetHomeProvider = SweetHome.provider('sweetHomeProvider')

/** The relation between the signed-in user and another one; null if they aren't a couple. */
export class CoupleRelation extends AsyncStateObject<SweetHomeModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<SweetHomeModel | null> {
    return UserApi.relationInfo(this.uid)
  }
}
export const coupleRelationProvider = CoupleRelation.provider('coupleRelationProvider')
