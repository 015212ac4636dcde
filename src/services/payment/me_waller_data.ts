import type { UserPurseModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject, MissingDataError } from '#/state/state_object'

/** What the user has of each currency. Only the server counts: whatever spends or earns has it `refresh`. */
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
