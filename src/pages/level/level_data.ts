import type { UserLevelMedalModel, UserLevelModel } from '#/model/me/level'
import { UserApi } from '#/services/api/user_api'
import { FreshState } from '#/services/state_manager/fresh_state'

export type LevelKind = 'wealth' | 'charm' | 'active'

/** The numbers that the server gives the kinds. */
const medals = { active: 1, wealth: 2, charm: 3 }
const levels = {
  wealth: () => UserApi.getUserWealthLevel(),
  charm: () => UserApi.getUserCharmLevel(),
  active: () => UserApi.getUserActiveLevel(),
}

/** How far the signed-in user is. */
export class UserLevelData extends FreshState<UserLevelModel | null> {
  constructor(readonly type: LevelKind) {
    super()
  }

  protected load(): Promise<UserLevelModel | null> {
    return levels[this.type]()
  }
}
export const userLevelDataProvider = UserLevelData.provider('userLevelDataProvider')

/** The badges of a kind, and how one reaches them. */
export class UserLevelMedalData extends FreshState<UserLevelMedalModel | null> {
  constructor(readonly type: LevelKind) {
    super()
  }

  protected load(): Promise<UserLevelMedalModel | null> {
    return UserApi.getMedal(medals[this.type])
  }
}
export const userLevelMedalDataProvider = UserLevelMedalData.provider('userLevelMedalDataProvider')
