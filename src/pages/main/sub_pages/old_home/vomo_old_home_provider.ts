import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { BannerListModel, OfficialModel, UserRankVOsBean } from '#/model/old_home/old_home'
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

export class OldHomeDynamicList extends AsyncStateObject<readonly DynamicListBeanModel[]> {
  build = async () => (await OldHomeApi.getHomeDynamicList2())?.list ?? []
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

/** The activities that the user has joined. */
export class OldHomeMyActivity extends AsyncStateObject<readonly DynamicListBeanModel[]> {
  build = async () => (await OldHomeApi.getHomeSignUp())?.list ?? []
}
export const oldHomeMyActivityProvider = OldHomeMyActivity.provider('oldHomeMyActivityProvider')
