import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** Which kinds of the store's goods have new ones, as the server has last told of each. 0 stands for the whole store. */
export class StoreNewInfo extends AsyncStateObject<ReadonlyMap<number, boolean>> {
  async build(): Promise<ReadonlyMap<number, boolean>> {
    const news = (await UserApi.storeGetNewProductFlag())?.newProductFlagItemList ?? []
    return new Map([
      ...(this.value ?? []),
      ...news.map(({ type, markNewProduct }) => [type, markNewProduct === 1] as const),
    ])
  }
}
export const storeNewInfoProvider = StoreNewInfo.provider('storeNewInfoProvider')
