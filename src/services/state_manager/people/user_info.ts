import type { MeModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/** Any user, one object for all who show them; null when the user can't be loaded. */
export class UserInfo extends AsyncStateObject<MeModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  async build(): Promise<MeModel | null> {
    this.onDispose(
      myUserInfoProvider().listen(({ value: me }) => {
        if (me?.userBaseInfo.uid === this.uid) this.value = me
      }),
    )
    return (await this.#load('build')) ?? this.value ?? null
  }

  async refresh(): Promise<void> {
    this.value = (await this.#load('refresh')) ?? this.value ?? null
  }

  async #load(operation: string): Promise<MeModel | undefined> {
    try {
      return await UserApi.getUser(this.uid)
    } catch (error) {
      Logger.network('api_request_failed', `UserInfo.${operation} error: uid=${this.uid}`, error)
      return undefined
    }
  }
}
export const userInfoProvider = UserInfo.provider('userInfoProvider')

/** Whether users of a role may open the coin transfer of agents. */
export class UserIsAgentCoinTransfer extends AsyncStateObject<boolean> {
  constructor(readonly roleType: number) {
    super()
  }
  build(): boolean | Promise<boolean> {
    return [1, 3].includes(this.roleType) && UserApi.getUserIsAgentCoinTransfer()
  }
}
export const userIsAgentCoinTransferProvider = UserIsAgentCoinTransfer.provider('userIsAgentCoinTransferProvider')

/** Whether users of a role may open the diamond transfer of anchors. */
export class UserIsAnchorDiamondTransfer extends AsyncStateObject<boolean> {
  constructor(readonly roleType: number) {
    super()
  }
  build(): boolean | Promise<boolean> {
    return [2, 3].includes(this.roleType) && UserApi.getUserIsAnchorDiamondTransfer()
  }
}
export const userIsAnchorDiamondTransferProvider = UserIsAnchorDiamondTransfer.provider(
  'userIsAnchorDiamondTransferProvider',
)
