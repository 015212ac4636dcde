import type { UserPurseModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { onReturn } from '#/services/state_manager/phone/lifecycle_state'
import { AsyncStateObject, MissingDataError } from '#/state/state_object'

/**
 * The balances of the signed-in user. Call `refresh` after everything that spends or earns. They are also loaded again
 * when the user returns to the application, as they may have bought coins in another window.
 */
export class MeWallerData extends AsyncStateObject<UserPurseModel> {
  async build(): Promise<UserPurseModel> {
    this.onDispose(onReturn(() => this.invalidate()))
    const purse = await UserApi.getUserPurse()
    if (!purse) throw new MissingDataError()
    return purse
  }

  refresh(): void {
    this.invalidate()
  }
}
export const meWallerDataProvider = MeWallerData.provider('meWallerDataProvider')
