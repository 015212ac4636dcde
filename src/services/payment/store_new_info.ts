import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/**
 * Whether the store has new items, by type of item. Type 0 stands for the whole store. A type that is missing in a
 * response keeps its old value.
 */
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
