import type { GiftDTO } from '#/model/gift/gift_wall'
import { UserApi } from '#/services/api/user_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** All gifts that there are, with how often a user has received each. */
export class MeGiftWallPageVM extends PagingController<GiftDTO> {
  /** How many different ones the user has, of how many. */
  counts = { receive: 0, total: 0 }

  constructor(readonly targetUid: number) {
    super()
  }

  idOf({ giftId }: GiftDTO): number {
    return giftId
  }

  /** The last page is an empty one. */
  protected async load(page: number): Promise<Page<GiftDTO>> {
    const wall = await UserApi.getGiftWall(this.targetUid, page)
    if (page === 1) this.counts = { receive: wall?.receive ?? 0, total: wall?.total ?? 0 }
    return { list: wall?.giftDTOs ?? [], hasMore: true }
  }
}
export const meGiftWallPageVMProvider = MeGiftWallPageVM.provider('meGiftWallPageVMProvider')
