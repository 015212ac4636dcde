import type { UserAccountModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** The ways in which the user can sign in. The phone number is always among them, even if none is bound yet. */
export class VomoSetAccountsSecurityData extends AsyncStateObject<readonly UserAccountModel[]> {
  async build(): Promise<readonly UserAccountModel[]> {
    const accounts = (await UserApi.getAccount()) ?? []
    return accounts.filter(({ isPhone, isBanding }) => isPhone || isBanding)
  }
}
export const vomoSetAccountsSecurityDataProvider = VomoSetAccountsSecurityData.provider(
  'vomoSetAccountsSecurityDataProvider',
)
