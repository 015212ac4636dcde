import type { UserPurseModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject, MissingDataError } from '#/state/state_object'

/**
 * The balances of the signed-in user. They aren't updated automatically: call `refresh` after everything that spends or
 * earns.
 */
export class MeWallerData extends AsyncStateObject<UserPurseModel> {
  async build(): Promise<UserPurseModel> {
    const purse = await UserApi.getUserPurse()
    if (!purse) throw new MissingDataError()
    return purse
  }

  refresh(): void {
    this.invalidate()
  }
}
export const meWallerDataProvider = MeWallerData.provider('meWallerDataProvider')
