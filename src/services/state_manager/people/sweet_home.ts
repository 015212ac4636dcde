import type { SweetHomeModel } from '#/model/me/sweet_home'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** The relationship of a user with their closest partner; null if they have none. */
export class SweetHome extends AsyncStateObject<SweetHomeModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<SweetHomeModel | null> {
    return UserApi.highestIntimacyInfo(this.uid)
  }
}
export const sweetHomeProvider = SweetHome.provider('sweetHomeProvider')

/** The relationship between the signed-in user and the one with this `uid`; null if they aren't a couple. */
export class CoupleRelation extends AsyncStateObject<SweetHomeModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<SweetHomeModel | null> {
    return UserApi.relationInfo(this.uid)
  }
}
export const coupleRelationProvider = CoupleRelation.provider('coupleRelationProvider')
