import { HomeListModel } from '../../model/home/home_list_model'
import { facade, get, listOf } from './endpoint'

export const HomeApi = facade('HomeApi', {
  homeRecommendList: get(
    '/api/home/room/recommend',
    (page: number, country: string | null, exposureRoomList: readonly string[]) => ({
      page,
      country,
      exposureRoomList,
    }),
    listOf(HomeListModel),
  ),
})
