import type { UserPurseListItemModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** All changes to the balance of one currency, newest first. */
export class MyWalletDetailList extends PagingController<UserPurseListItemModel> {
  constructor(readonly currency: number) {
    super()
  }

  idOf({ id }: UserPurseListItemModel): string {
    return id
  }

  protected async load(page: number): Promise<Page<UserPurseListItemModel>> {
    return (await UserApi.getUserRevenueBill(this.currency, page)).list
  }

  /** Opens or closes the details of an entry. */
  toggle(line: UserPurseListItemModel): void {
    this.edit((lines) => lines.map((one) => (one.id === line.id ? one.copyWith({ isOpen: !one.isOpen }) : one)))
  }
}
export const myWalletDetailListProvider = MyWalletDetailList.provider('myWalletDetailListProvider')
