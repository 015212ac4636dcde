import type { UserPurseModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** What the user has of each currency. Only the server counts: whatever spends or earns has it `refresh`. */
export class MeWallerData extends AsyncStateObject<UserPurseModel | null> {
  async build(): Promise<UserPurseModel | null> {
    return this.had(await UserApi.getUserPurse())
  }

  refresh(): void {
    this.invalidate()
  }
}
export const meWallerDataProvider = MeWallerData.provider('meWallerDataProvider')
