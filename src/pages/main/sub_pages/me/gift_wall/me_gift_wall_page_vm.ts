import type { GiftDTO } from '#/model/gift/gift_wall'
import { UserApi } from '#/services/api/user_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** All existing gifts, with the number that a user has received of each. */
export class MeGiftWallPageVM extends PagingController<GiftDTO> {
  /** Number of different gifts that the user has received, and of all existing gifts. */
  counts = { receive: 0, total: 0 }

  constructor(readonly targetUid: number) {
    super()
  }

  idOf({ giftId }: GiftDTO): number {
    return giftId
  }

  /**
   * Loads a page of gifts. The server doesn't say whether there are more, so `hasMore` is always true, and the list
   * ends with the first empty page.
   */
  protected async load(page: number): Promise<Page<GiftDTO>> {
    const wall = await UserApi.getGiftWall(this.targetUid, page)
    if (page === 1) this.counts = { receive: wall?.receive ?? 0, total: wall?.total ?? 0 }
    return { list: wall?.giftDTOs ?? [], hasMore: true }
  }
}
export const meGiftWallPageVMProvider = MeGiftWallPageVM.provider('meGiftWallPageVMProvider')
