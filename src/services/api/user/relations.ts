import { GiftWallResp } from '#/model/gift/gift_wall'
import {
  UserBlackListModel,
  UserFollowRelationModel,
  UserMoreListModel,
  UserVisitorsRequestModel,
} from '#/model/me/me_model'
import { SweetHomeModel } from '#/model/me/sweet_home'
import { anyJson, bool } from '#/model/record'
import { data, dataOr, get, noResult, post } from '#/services/api/endpoint'

const page = (pageNum: number) => ({ pageNum, pageSize: 20 })
/**
 * Returns the parameters for a list of the signed-in user, like their followers. The server expects the id 0 for them.
 */
const ownPage = (pageNum: number) => ({ ...page(pageNum), targetUid: 0 })
const ofUser = (targetUid: number) => ({ targetUid })
const ofPartner = (targetUserId: number) => ({ targetUserId })

const follow = post(
  '/api/user/follow/following',
  (targetUid: number, isFollowing: boolean) => ({ targetUid, isFollowing }),
  data(UserFollowRelationModel),
  'repeatable',
)

/** Reaction to an invitation: 1 accepts it, 2 rejects it. */
type Answer = 1 | 2
const invitationAnswer = (id: number, opType: Answer) => ({ id, opType })

/** Endpoints for followers, friends, visitors, blocked users, partners and invitations. */
export const relations = {
  /**
   * Follows or unfollows a user. Returns the new relation between the two users, or null if the server doesn't send it.
   */
  userFollow: async (targetUid: number, isFollowing: boolean) =>
    (await follow(targetUid, isFollowing))?.followRelation ?? null,
  userFollowersList: post('/api/user/follow/followers/list', ownPage, data(UserMoreListModel), 'repeatable'),
  userFollowingList: post('/api/user/follow/following/list', ownPage, data(UserMoreListModel), 'repeatable'),
  userFriends: post(
    '/api/user/follow/friends',
    (searchKey: string) => ({ ...ownPage(1), searchKey }),
    data(UserMoreListModel),
    'repeatable',
  ),
  userVisitorsList: post('/api/user/homepage/visit/record', page, data(UserVisitorsRequestModel), 'repeatable'),

  userBlackList: post('/api/user/blacklist/list', page, data(UserBlackListModel), 'repeatable'),
  getUserIsBlack: get('/api/user/blacklist/get', ofUser, dataOr(bool, false)),
  updateBlack: post(
    '/api/user/blacklist/update',
    (targetUid: number, blackOrNot: boolean) => ({ targetUid, blackOrNot }),
    noResult,
    'repeatable',
  ),

  getGiftWall: get(
    '/api/gift/wall/list',
    (targetUid: number, pageNum: number) => ({ targetUid, pageNum }),
    data(GiftWallResp),
  ),
  /** Returns the relationship of a user with their closest partner, or null if they have none. */
  highestIntimacyInfo: get('/api/couple/sweet-home/highest-intimacy-info', ofPartner, data(SweetHomeModel)),
  /** Returns the relationship between the signed-in user and another one, or null if they aren't a couple. */
  relationInfo: get('/api/couple/sweet-home/relation-info', ofPartner, data(SweetHomeModel)),

  agentGetDetailList: post(
    '/api/agent/getDetailList',
    (ids: readonly number[]) => ({ ids }),
    data(anyJson),
    'repeatable',
  ),
  agentOperation: post(
    '/api/agent/operation',
    (id: number, opType: Answer, type: number, channel: number, foUserId: number) => ({
      id,
      opType,
      type,
      channel,
      foUserId,
    }),
    dataOr(bool, false),
  ),
  bdAgentOperation: post('/api/bd/agent/operation', invitationAnswer, dataOr(bool, false)),
  bdChannelOperation: post('/api/bd/channel/operation', invitationAnswer, dataOr(bool, false)),
}
