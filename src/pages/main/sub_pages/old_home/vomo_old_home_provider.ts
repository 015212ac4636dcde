import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { BannerListModel, OfficialModel, UserRankVOsBean } from '#/model/old_home/old_home'
import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { OldHomeApi } from '#/services/api/old_home_api'
import { AsyncStateObject } from '#/state/state_object'

export class OldHomeBannerList extends AsyncStateObject<readonly BannerListModel[]> {
  build = OldHomeApi.getHomeBannerList
}
export const oldHomeBannerListProvider = OldHomeBannerList.provider('oldHomeBannerListProvider')

export class OldHomeUserList extends AsyncStateObject<readonly BaseUserInfo[]> {
  build = async () => (await OldHomeApi.getHomeUserList())?.list ?? []
}
export const oldHomeUserListProvider = OldHomeUserList.provider('oldHomeUserListProvider')

export class OldHomeDynamicList extends Moments {
  protected load = OldHomeApi.getHomeDynamicList2
}
export const oldHomeDynamicListProvider = OldHomeDynamicList.provider('oldHomeDynamicListProvider')

export class OldHomeOfficial extends AsyncStateObject<readonly OfficialModel[]> {
  build = async () => (await OldHomeApi.getHomeOfficial())?.list ?? []
}
export const oldHomeOfficialProvider = OldHomeOfficial.provider('oldHomeOfficialProvider')

export class OldHomeUserRank extends AsyncStateObject<readonly UserRankVOsBean[]> {
  build = async () => (await OldHomeApi.getHomeUserRank())?.rankVOs ?? []
}
export const oldHomeUserRankProvider = OldHomeUserRank.provider('oldHomeUserRankProvider')

/** Posts about activities that the user has joined. */
export class OldHomeMyActivity extends Moments {
  protected load = OldHomeApi.getHomeSignUp
}
export const oldHomeMyActivityProvider = OldHomeMyActivity.provider('oldHomeMyActivityProvider')
