import type { VipSetModel } from '#/model/me/vip_setting'
import { UserApi } from '#/services/api/user_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'

/** VIP settings of a user, for example to visit profiles invisibly. `targetId` 0 stands for the signed-in user. */
export class VipSet extends AsyncStateObject<VipSetModel | null> {
  constructor(readonly targetId: number) {
    super()
  }

  build(): Promise<VipSetModel | null> {
    if (!this.targetId) this.watch(myUserInfoProvider())
    return UserApi.getVipSetting(this.targetId || authenticationUIDProvider().value!)
  }

  /**
   * Changes the setting with this id. Then reloads all settings, even if the change has failed. Rejects if either
   * fails.
   */
  async editVipSet(id: number, isOpen: boolean): Promise<void> {
    try {
      await this.keepAliveDuring(UserApi.editVipSetting(id, isOpen))
    } finally {
      this.invalidate()
    }
    await this.future
  }
}
export const vipSetProvider = VipSet.provider('vipSetProvider')
