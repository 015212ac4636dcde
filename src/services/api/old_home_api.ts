import { DynamicListModel } from '#/model/dynamic/dynamic_list'
import { BannerListModel, OfficialListModel, UserListModel, UserRankModel } from '#/model/old_home/old_home'
import { text } from '#/model/record'
import { data, endpointGroup, get, lenientList, listOf, noParameters } from './endpoint'

const firstHundred = () => ({ pageNum: 1, pageSize: 100 })

export const OldHomeApi = endpointGroup('OldHomeApi', {
  getHomeBannerList: get('/api/banner/list', noParameters, listOf(BannerListModel)),
  getHomeUserList: get('/api/user/getList', firstHundred, data(UserListModel)),
  getHomeDynamicList2: get('/invitation2/getList', firstHundred, data(DynamicListModel)),
  getHomeOfficial: get('/invitation2/official', firstHundred, data(OfficialListModel)),
  getHomeSignUp: get('/invitation2/getSignUp', firstHundred, data(DynamicListModel)),
  getHomeUserRank: get('/api/user/getUserRank', noParameters, data(UserRankModel)),
  /** Returns the days of a month on which there are posts. `dayStr` is the month, like "2024-03". */
  getDayList: get('/invitation2/getDayList', (dayStr: string) => ({ dayStr }), data(lenientList(text))),
  /** Returns up to 100 posts of a day, which is written like "2024-03-05 00:00:00". */
  getInvitationByDay: get(
    '/invitation2/getInvitationByDay',
    (day: string) => ({ ...firstHundred(), day }),
    data(DynamicListModel),
  ),
})
