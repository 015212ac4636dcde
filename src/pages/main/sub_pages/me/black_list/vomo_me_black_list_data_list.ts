import type { UserBlackUserModel } from '../../../../../model/me/me_model'
import { UserApi } from '../../../../../services/api/user_api'
import { type Page, PagingController } from '../../../../../widgets/list_view/paging_controller'

/** Whom the signed-in user has blocked. */
export class VomoMeBlackListDataList extends PagingController<UserBlackUserModel> {
  idOf({ id }: UserBlackUserModel): number {
    return id
  }

  protected async load(page: number): Promise<Page<UserBlackUserModel>> {
    return (await UserApi.userBlackList(page))?.list ?? []
  }
}
export const vomoMeBlackListDataListProvider = VomoMeBlackListDataList.provider('vomoMeBlackListDataListProvider')
