import type { UserPurseModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { FreshState } from '#/services/state_manager/fresh_state'
import { MissingDataError } from '#/state/state_object'

/** The balances of the signed-in user. Call `refresh` after everything that spends or earns. */
export class MeWallerData extends FreshState<UserPurseModel> {
  protected async load(): Promise<UserPurseModel> {
    const purse = await UserApi.getUserPurse()
    if (!purse) throw new MissingDataError()
    return purse
  }
}
export const meWallerDataProvider = MeWallerData.provider('meWallerDataProvider')
