import type { UserBlackUserModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { lastBlockChange } from '#/services/state_manager/people/block'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** Users whom the signed-in user has blocked. */
export class VomoMeBlackListDataList extends PagingController<UserBlackUserModel> {
  override build() {
    this.onDispose(
      lastBlockChange.listen((news) => {
        if (news?.isBlack) this.invalidate()
        else if (news) this.drop(news.uid)
      }),
    )
    return super.build()
  }

  idOf({ targetUserInfo }: UserBlackUserModel): number {
    return targetUserInfo.uid
  }

  protected async load(page: number): Promise<Page<UserBlackUserModel>> {
    return (await UserApi.userBlackList(page))?.list ?? []
  }
}
export const vomoMeBlackListDataListProvider = VomoMeBlackListDataList.provider('vomoMeBlackListDataListProvider')
