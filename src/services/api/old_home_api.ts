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
  /** The days of a month that have posts; the month as in "2024-03". */
  getDayList: get('/invitation2/getDayList', (dayStr: string) => ({ dayStr }), data(lenientList(text))),
  /** The posts of a day, as in "2024-03-05 00:00:00". */
  getInvitationByDay: get(
    '/invitation2/getInvitationByDay',
    (day: string) => ({ ...firstHundred(), day }),
    data(DynamicListModel),
  ),
})
