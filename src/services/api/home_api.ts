import { serverPage } from '#/model/common/server_response'
import {
  GamePartyFollowerRequest,
  GamePartyModel,
  GamePartyRankRequest,
  GamePartyTagModel,
} from '#/model/home/game_party'
import { GiftPackageUserModel } from '#/model/home/gift_package'
import { SearchRoomResult } from '#/model/home/home_list_model'
import { RelatedData } from '#/model/home/related_data'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { LuckyWheelResult } from '#/model/room/lucky'
import { ConfigApi } from './config_api'
import {
  data,
  dataOnSuccess,
  endpointGroup,
  get,
  lenientList,
  listOf,
  noParameters,
  post,
  reportFailures,
  success,
} from './endpoint'
import { homeLists } from './home/home_lists'
import { ofRoom } from './room/parameters'

interface Party {
  /** Address of the uploaded cover picture. */
  picUrl: string
  topic: string
  description: string
  /** Length of the party in minutes. */
  duration: number
  /** Start of the party in milliseconds since 1970. */
  beginTime: number
  tagIds: readonly number[]
}
const described = ({ picUrl, topic, description, duration, beginTime, tagIds }: Party) => ({
  picUrl,
  topic,
  description,
  duration,
  beginTime,
  tagIdList: tagIds.map(String),
})
const ofParty = (partyId: number) => ({ partyId })
const ofWheel = (wheelId: number) => ({ wheelId })
const firstHits = (keyword: string) => ({ keyword, pageNum: 1, pageSize: 20 })

export const HomeApi = endpointGroup('HomeApi', {
  ...homeLists,

  /**
   * Returns a page of parties. Type 1: running now, 2: upcoming, 3: the user has set a reminder, 4: created by the
   * user.
   */
  partyGameList: get(
    '/api/room/party/list',
    (type: number, pageNum: number) => ({ type, pageNum }),
    listOf(GamePartyModel),
  ),
  partyDetail: get('/api/room/party/detail', ofParty, data(GamePartyModel)),
  partyFollowerList: get(
    '/api/room/party/followerList',
    (partyId: number, pageNum: number) => ({ partyId, pageNum }),
    data(GamePartyFollowerRequest),
  ),
  /** Returns the users with the most gifts at a party. Type 1: gifts given, 2: gifts received. */
  partyRank: get(
    '/api/room/party/rank',
    (partyId: number, type: number, pageNum: number) => ({ partyId, type, pageNum }),
    data(GamePartyRankRequest),
  ),
  partyGameTagList: get('/api/room/party/tagList', noParameters, listOf(GamePartyTagModel)),
  /** Returns true if the user may create a party. Otherwise it rejects, and the user sees the server's reason. */
  partyPreCheck: post('/api/room/party/preCheck', () => ({}), success, 'repeatable'),
  partyCreate: post('/api/room/party/create', described, success),
  editParty: post(
    '/api/room/party/update',
    (partyId: number, party: Party) => ({ partyId, ...described(party) }),
    success,
    'repeatable',
  ),
  /** Sets a reminder for a party (type 1) or removes it (type 2). Returns the updated party. */
  partySubscribe: post(
    '/api/room/party/subscribe',
    (partyId: number, type: number) => ({ partyId, type }),
    data(GamePartyModel),
    'repeatable',
  ),
  partyCancel: post('/api/room/party/cancle', ofParty, success),

  queryRelated: get(
    '/api/follow/room/queryRelated',
    (page: number) => ({ type: 2, page, pageSize: 20 }),
    data(lenientList(RelatedData)),
  ),
  searchUser: get('/api/search/userInfo', firstHits, dataOnSuccess(serverPage(BaseUserInfo), null)),
  searchRoom: get('/api/search/roomInfo', firstHits, dataOnSuccess(serverPage(SearchRoomResult), null)),

  luckyWheelGet: post('/api/wheel/getLuckyWheelDetail', ofRoom, dataOnSuccess(LuckyWheelResult, null), 'repeatable'),
  luckyWheelJoin: reportFailures(false, post('/api/wheel/joinLuckyWheel', ofWheel, success)),
  luckyWheelCancel: reportFailures(false, post('/api/wheel/cancelLuckyWheel', ofWheel, success)),
  luckyWheelStar: reportFailures(false, post('/api/wheel/startLuckyWheel', ofWheel, success)),

  clearRoomMsg: post('/api/room/clean', ofRoom, success),
  /** Returns how many copies of a gift may fly to a seat, as a text. Empty or "0": no limit. */
  getSendGiftMaxNum: () => ConfigApi.getConfigId('send_gif_max_num'),
  /** Returns the gifts that a new user can claim, or null if there are none. */
  getNewUserRewardPack: get('/api/reward/pack/get', noParameters, data(GiftPackageUserModel)),
})
