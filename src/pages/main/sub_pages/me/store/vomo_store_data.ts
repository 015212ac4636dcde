import { DigitalCurrency } from '#/model/common/digital_currency'
import type { DressUpType } from '#/model/me/dress_up_type'
import type { StoreShopItem, StoreShopTimeItem } from '#/model/me/store'
import { UserApi } from '#/services/api/user_api'
import { pay } from '#/services/payment/pay'
import { storeNewInfoProvider } from '#/services/payment/store_new_info'
import { tr } from '#/utils/translate'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** Items of one type that the store sells. */
export class VomoStoreData extends PagingController<StoreShopItem> {
  constructor(readonly dressUpType: DressUpType) {
    super()
  }

  idOf({ id }: StoreShopItem): number {
    return id
  }

  protected async load(page: number): Promise<Page<StoreShopItem>> {
    return (await UserApi.storeGetOnSalePropList(page, this.dressUpType))?.shopPropList ?? []
  }

  override fetchLatest() {
    storeNewInfoProvider.existing()?.invalidate()
    return super.fetchLatest()
  }

  /**
   * Buys an item for some days, for the signed-in user or as a present for `targetUserId`. Returns false if it wasn't
   * bought, for example because its price has changed.
   */
  purchase(item: StoreShopItem, { day, price }: StoreShopTimeItem, targetUserId?: number): Promise<boolean> {
    return this.keepAliveDuring(
      pay({
        order: ['prop', this.dressUpType, item.id, day, targetUserId],
        send: () => UserApi.purchaseOnSaleProp(this.dressUpType, item.id, day, targetUserId),
        currency: DigitalCurrency.coins,
        amount: price,
        loadPrice: () => this.#priceNow(item.id, day),
        effect: () => this.#heldUntil(item.id, targetUserId),
        done: tr(targetUserId ? 'Success' : 'Purchase successful'),
      }),
    )
  }

  /**
   * Returns the time until which a user owns an item. It is empty if they don't own it, and undefined if they own it
   * forever.
   */
  async #heldUntil(id: number, uid?: number): Promise<string | undefined> {
    const props = await UserApi.getUserPropList(this.dressUpType, uid)
    const held = props?.filter(({ goodsId }) => goodsId === id)
    return held?.some(({ duration }) => duration < 0) ? undefined : held?.map(({ expireTime }) => expireTime).join()
  }

  /**
   * Returns the latest version of an offer, whose price may have changed. If it is no longer in the list, returns the
   * old one.
   */
  offered(item: StoreShopItem, offer: StoreShopTimeItem): StoreShopTimeItem {
    return this.items.find(({ id }) => id === item.id)?.priceList.find(({ day }) => day === offer.day) ?? offer
  }

  /**
   * Loads the current price of an item for this number of days, and updates it in the list. Returns undefined if that
   * is no longer sold.
   */
  async #priceNow(id: number, day: number): Promise<number | undefined> {
    const seen = new Set<number>()
    for (let page = 1; ; page++) {
      const items = (await this.load(page)) as readonly StoreShopItem[]
      const item = items.find((one) => one.id === id)
      if (item) this.edit((all) => all.map((one) => (one.id === id ? item : one)))
      // Some servers repeat the last page if a later one is requested.
      if (item || items.every((one) => seen.has(one.id)))
        return item?.priceList.find((option) => option.day === day)?.price
      for (const one of items) seen.add(one.id)
    }
  }
}
export const vomoStoreDataProvider = VomoStoreData.provider('vomoStoreDataProvider')
