import { isAgent, isHost } from '#/model/me/base_user_info'
import type { MeModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

/** Profile of any user. All views that show the same user share one object. */
export class UserInfo extends AsyncStateObject<MeModel> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<MeModel> {
    this.onDispose(
      myUserInfoProvider().listen(({ value: me }) => {
        if (me?.userBaseInfo.uid === this.uid) this.value = me
      }),
    )
    return UserApi.getUser(this.uid)
  }
}
export const userInfoProvider = UserInfo.provider('userInfoProvider')

/**
 * Whether the signed-in user may open the page where agents transfer coins. `roleType` is their role. The server is
 * asked only for agents; for others this is false.
 */
export class UserIsAgentCoinTransfer extends AsyncStateObject<boolean> {
  constructor(readonly roleType: number) {
    super()
  }
  build(): boolean | Promise<boolean> {
    return isAgent(this.roleType) && UserApi.getUserIsAgentCoinTransfer()
  }
}
export const userIsAgentCoinTransferProvider = UserIsAgentCoinTransfer.provider('userIsAgentCoinTransferProvider')

/**
 * Whether the signed-in user may open the page where hosts transfer diamonds. `roleType` is their role. The server is
 * asked only for hosts; for others this is false.
 */
export class UserIsAnchorDiamondTransfer extends AsyncStateObject<boolean> {
  constructor(readonly roleType: number) {
    super()
  }
  build(): boolean | Promise<boolean> {
    return isHost(this.roleType) && UserApi.getUserIsAnchorDiamondTransfer()
  }
}
export const userIsAnchorDiamondTransferProvider = UserIsAnchorDiamondTransfer.provider(
  'userIsAnchorDiamondTransferProvider',
)
