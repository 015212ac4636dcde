import { DynamicDetailModel } from '#/model/dynamic/dynamic_detail'
import { DynamicListBeanModel, DynamicListModel, DynamicMatchModel } from '#/model/dynamic/dynamic_list'
import { text } from '#/model/record'
import { realJson } from '#/services/http/real_json'
import { writeTime } from '#/utils/time'
import { data, endpointGroup, get, lenientList, noResult, post, required, success } from './endpoint'

interface Place {
  longitude: number
  latitude: number
}
interface Post extends Place {
  /** Address of the uploaded picture or video. Several addresses are separated by commas. */
  material: string
  address: string
  /** Ids of the friends to whom the post is addressed. */
  targets: readonly number[]
  /** Visibility of the post. 0: only the users in `targets` can see it, 1: everybody can. */
  status: number
  type: number
}
/** Returns the coordinates in the form that the server signs: a whole number has a decimal, like 2.0. */
const exact = ({ longitude, latitude }: Place) => ({ longitude: realJson(longitude), latitude: realJson(latitude) })
const described = ({ material, longitude, latitude, address, targets, status, type }: Post) => ({
  material,
  ...exact({ longitude, latitude }),
  address,
  targets: targets.join(),
  context: '',
  status,
  type,
})
const nothing: Post = { material: '', longitude: 0, latitude: 0, address: '', targets: [], status: 0, type: 0 }

const ofId = (id: number) => ({ id })
const at = ({ longitude, latitude }: Place) => ({ longitude, latitude })

/** Endpoints for moments, which are posts with a picture or video. The server calls a post "invitation". */
export const DynamicApi = endpointGroup('DynamicApi', {
  invitationGetList: get(
    '/invitation/getList',
    (of: {
      pageNum: number
      pageSize: number
      targetUid: number
      status: number
      /** Start of the period in local time, like "2026-03-07 00:00:00". */
      startTime?: string
      /** End of the period in local time. */
      endTime?: string
    }) => ({ ...of, startTime: writeTime(of.startTime ?? ''), endTime: writeTime(of.endTime ?? '') }),
    required(DynamicListModel),
  ),
  invitationGetMapList: get(
    '/invitation/getMapList',
    (pageNum: number, pageSize: number, place: Place) => ({ pageNum, pageSize, ...at(place) }),
    required(DynamicListModel),
  ),
  /**
   * Returns the posts near a place. `range` is the distance in metres. `mapType` 0: the user's own posts, 1: friends'
   * posts.
   */
  invitationGetMeOrFriend: get(
    '/invitation/getMeOfFriend',
    (range: number, place: Place, mapType: number) => ({ ...at(place), range, mapType }),
    required(DynamicListModel),
  ),
  invitationDetail: get('/invitation/getInvitation', ofId, required(DynamicDetailModel)),
  invitationUserBrowse: post('/invitation/user/browse', ofId, noResult),
  invitationSend: post('/invitation/send', described, success),
  /** Adds a comment to a post. */
  invitationComment: post(
    '/invitation/comment',
    (invitationId: number, content: string) => ({ ...described(nothing), content, invitationId, commentType: 1 }),
    success,
  ),
  /** Replies to a post with another post. */
  invitationReply: post(
    '/invitation/comment',
    (invitationId: number, post: Post) => ({ ...described(post), content: '', invitationId, commentType: 2 }),
    success,
  ),
  invitationIsLike: post(
    '/invitation/isLike',
    (invitationId: number, isLike: boolean) => ({ isLike: isLike ? 1 : 0, invitationId }),
    success,
    'repeatable',
  ),
  /** Returns profile pictures of other users, which are shown while the server searches for a match. */
  userMatchAvatar: get('/api/user/match/avatar', at, required(lenientList(text))),
  mapMatch: get('/map/match', at, required(DynamicMatchModel)),
  userModifyCoordinate: post('/api/user/modify/coordinate', exact, noResult, 'repeatable'),
  userAddBlock: post('/api/user/addBlock', (targetUid: number) => ({ targetUid }), success, 'repeatable'),

  // Endpoints for the older pages of moments

  getPostList: get(
    '/invitation2/sendList',
    (targetUid: number, pageNum = 1) => ({ targetUid, pageNum, pageSize: 100 }),
    data(DynamicListModel),
  ),
  invitationDetail2: get('/invitation2/getInvitation', ofId, required(DynamicListBeanModel)),
  invitationComment2: post(
    '/invitation2/comment',
    (invitationId: number, context: string) => ({ context, invitationId }),
    success,
  ),
  invitationCollect2: post(
    '/invitation2/collect',
    (id: number, isCollect: boolean) => ({ id, isCollect: isCollect ? 1 : 2 }),
    success,
    'repeatable',
  ),
  invitationSignUp2: get(
    '/invitation2/isSignUp',
    (id: number | null, isSignUp: boolean) => ({ id, isSignUp: isSignUp ? 1 : 2 }),
    success,
  ),
  /** Tells the server that the signed-in user isn't interested in the posts of an author. */
  invitationUninterested2: post(
    '/invitation2/uninterested',
    (authorUid: number) => ({ id: authorUid }),
    success,
    'repeatable',
  ),
  invitationDelete2: post('/invitation2/delete', ofId, success, 'repeatable'),
  invitationSend2: post(
    '/invitation2/send',
    (
      post: Place & {
        /** Text of an ordinary post; null for an activity. */
        context: string | null
        /** Addresses of the uploaded pictures, or of the video. Several are separated by commas. */
        material: string
        type: number
        address: string
        label: number
        /** Title of an activity; null for an ordinary post. */
        topic: string | null
        description: string | null
        /** Start of an activity in local time, like "2026-03-07 21:30:00". Empty for an ordinary post. */
        stime: string
        /** End of an activity in local time. Empty for an ordinary post. */
        etime: string
      },
    ) => ({ ...post, ...exact(post), stime: writeTime(post.stime), etime: writeTime(post.etime) }),
    success,
  ),
  invitationReport2: post(
    '/invitation2/report',
    (id: number, targetUid: number, reason: string) => ({ id, targetUid, reason }),
    success,
  ),
})
