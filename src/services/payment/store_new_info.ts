import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject } from '#/state/state_object'

/** Whether the store has new items, by type; 0 is the whole store. Types missing in a response stay as they were. */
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
