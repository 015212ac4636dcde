import type { FirstPayInfo } from '#/model/me/first_pay'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** The gift packs that are on offer until the user's first recharge. */
export class FirstGiftPackData extends AsyncStateObject<readonly FirstPayInfo[]> {
  build(): Promise<readonly FirstPayInfo[]> {
    return UserApi.getFirstGiftBag()
  }
}
export const firstGiftPackDataProvider = FirstGiftPackData.provider('firstGiftPackDataProvider')
