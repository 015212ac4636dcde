import type { UserGiftModel } from '#/model/gift/gift'
import type { DressUpType } from '#/model/me/dress_up_type'
import { UsePropRequest, type UserPropInfoDto } from '#/model/me/prop'
import { confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

const [OWNED, WORN] = [1, 2]
export const isWorn = ({ state }: UserPropInfoDto): boolean => state === WORN

/** Items of one type, such as avatar frames, that the signed-in user owns. One request returns all of them. */
export class MeBackPackData extends PagingController<UserPropInfoDto> {
  constructor(readonly dressUpType: DressUpType) {
    super()
  }

  idOf({ id }: UserPropInfoDto): number {
    return id
  }

  protected async load(): Promise<Page<UserPropInfoDto>> {
    return { list: await UserApi.getUserPropList(this.dressUpType), hasMore: false }
  }

  /**
   * Puts an item on, which takes off the worn item of the same type. If the given item is worn already, it is taken
   * off. Returns whether that was done.
   */
  async wear(prop: UserPropInfoDto): Promise<boolean> {
    const wears = !isWorn(prop)
    const { goodsId, goodsType } = prop
    const request = new UsePropRequest({ goodsType, goodsId, useState: wears ? 1 : 0 })
    const isDone = await this.#change(UserApi.useProp(request), () =>
      this.items.some((one) => one.id === prop.id && isWorn(one) === wears),
    )
    if (isDone)
      this.edit((items) =>
        items.map((one) => {
          if (one.id === prop.id) return one.copyWith({ state: wears ? WORN : OWNED })
          return wears && isWorn(one) ? one.copyWith({ state: OWNED }) : one
        }),
      )
    return isDone
  }

  /**
   * Gives an item to another user, and returns whether that was done. The signed-in user doesn't own it any more then.
   */
  async sendBackpack(targetUid: number, id: number): Promise<boolean> {
    const isSent = await this.#change(UserApi.sendProp(targetUid, id), () => !this.items.some((prop) => prop.id === id))
    await this.refresh()
    return isSent
  }

  /**
   * Returns the result of a request that changes the items. If its response was lost, this reloads the items, and
   * `isDone` tells from them whether the request was carried out.
   */
  #change(request: Promise<boolean>, isDone: () => boolean): Promise<boolean> {
    return confirmOutcome(request, () => this.fetchLatest().then(isDone)).finally(
      () => void myUserInfoProvider().syncMyUserInfo(),
    )
  }
}
export const meBackPackDataProvider = MeBackPackData.provider('meBackPackDataProvider')

/** Gifts that the signed-in user owns and can send. */
export class MeBackPackGifts extends PagingController<UserGiftModel> {
  idOf({ giftId }: UserGiftModel): number {
    return giftId
  }

  /** Loads the gifts. The server may list the same gift several times, so this adds up the amounts. */
  protected async load(): Promise<Page<UserGiftModel>> {
    const lots = (await UserApi.getUserGiftList()) ?? []
    const amounts = new Map<number, number>()
    for (const { giftId, amount } of lots) amounts.set(giftId, (amounts.get(giftId) ?? 0) + amount)
    return { list: lots.map((gift) => gift.copyWith({ amount: amounts.get(gift.giftId)! })), hasMore: false }
  }
}
export const meBackPackGiftsProvider = MeBackPackGifts.provider('meBackPackGiftsProvider')
