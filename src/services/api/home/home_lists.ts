import { CountryInfo } from '#/model/country/country_info'
import { FriendRoomModel, HomeListModel } from '#/model/home/home_list_model'
import { data, get, lenientList, listOf, noParameters } from '#/services/api/endpoint'

/** Endpoints for the lists on the home page. */
export const homeLists = {
  homeRecommendList: get(
    '/api/home/room/recommend',
    (page: number, country: string | null, exposureRoomList: readonly string[]) => ({
      page,
      country,
      exposureRoomList,
    }),
    listOf(HomeListModel),
  ),
  friendPlayingList: get('/api/user/homepage/friends/play', noParameters, data(lenientList(FriendRoomModel))),
  getHomeCountryList: get('/country-list/home/default-country', noParameters, listOf(CountryInfo)),
}
