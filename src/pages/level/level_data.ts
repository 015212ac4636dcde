import type { UserLevelMedalModel, UserLevelModel } from '#/model/me/level'
import { UserApi } from '#/services/api/user_api'
import { FreshState } from '#/services/state_manager/fresh_state'
import { myRankProvider } from '#/services/state_manager/my_user_info'

export type LevelKind = 'wealth' | 'charm' | 'active'

/** The server's numbers for the badges of each kind of level. */
const medals = { active: 1, wealth: 2, charm: 3 }
const levels = {
  wealth: () => UserApi.getUserWealthLevel(),
  charm: () => UserApi.getUserCharmLevel(),
  active: () => UserApi.getUserActiveLevel(),
}

/** The signed-in user's level of one kind, with the progress to the next level. */
export class UserLevelData extends FreshState<UserLevelModel | null> {
  constructor(readonly type: LevelKind) {
    super()
  }

  protected load(): Promise<UserLevelModel | null> {
    this.watch(myRankProvider())
    return levels[this.type]()
  }
}
export const userLevelDataProvider = UserLevelData.provider('userLevelDataProvider')

/** The badges for one kind of level, and a text that explains how to reach them. */
export class UserLevelMedalData extends FreshState<UserLevelMedalModel | null> {
  constructor(readonly type: LevelKind) {
    super()
  }

  protected load(): Promise<UserLevelMedalModel | null> {
    return UserApi.getMedal(medals[this.type])
  }
}
export const userLevelMedalDataProvider = UserLevelMedalData.provider('userLevelMedalDataProvider')
