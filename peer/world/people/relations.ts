import { bool, DAY, get, int, list, now, origin, page, post, refuse, table, text, type User, users } from '../../peer'
import './accounts'
import { isNewcomer } from './people'

/**
 * Returns the prepared users whose ids differ from this one by the given numbers. They know each other from the start.
 */
const neighbours = (uid: number, ...distances: number[]) =>
  distances.map((distance) => uid + distance).filter((other) => users.has(other) && !isNewcomer(Math.max(uid, other)))
/** Ids of the users whom each user follows. */
const follows = table((uid: number) => new Set(neighbours(uid, -1, 1, 2)))
const visits = table((uid: number) => neighbours(uid, 3, 2, 1).map((other, i) => ({ by: other, at: now() - i * 5e6 })))
const blocked = table((_uid: number) => new Map<number, number>())
export const hasBlocked = (uid: number, other: number): boolean => blocked(uid).has(other)

function relation(uid: number, other: number): string {
  if (!follows(uid).has(other)) return follows(other).has(uid) ? 'FOLLOW_FOLLOWERS' : 'FOLLOW_NONE'
  return follows(other).has(uid) ? 'FOLLOW_MUTUAL' : 'FOLLOW_FOLLOWING'
}
/** Returns a user, with their relation to the viewer. */
export const withRelation = (viewer: User, user: User) => ({ ...user, followRelation: relation(viewer.uid, user.uid) })
export const userOf = (uid: number): User => users.get(uid) ?? refuse('There is no such user')

const followers = (uid: number) => [...users.values()].filter((user) => follows(user.uid).has(uid))
const following = (uid: number) => [...follows(uid)].map(userOf)

export const counts = ({ uid }: User) => ({
  followingNum: follows(uid).size,
  followerNum: followers(uid).length,
  visitorNum: visits(uid).length,
})
const dayOf = (time: number) => time - (time % DAY)
/** Records a visit to a profile. A visitor is listed once a day. */
export function recordVisit(viewer: User, { uid }: User): void {
  if (viewer.uid === uid) return
  const today = visits(uid).findIndex(({ by, at }) => by === viewer.uid && dayOf(at) === dayOf(now()))
  if (today >= 0) visits(uid).splice(today, 1)
  visits(uid).unshift({ by: viewer.uid, at: now() })
}

post('/api/user/follow/following', { targetUid: int, isFollowing: bool }, ({ targetUid, isFollowing, user }) => {
  if (isFollowing) follows(user.uid).add(userOf(targetUid).uid)
  else follows(user.uid).delete(targetUid)
  return { followRelation: relation(user.uid, targetUid) }
})

const listed = (viewer: User, found: User[], pageNum: number) => ({
  list: page(found, pageNum).map((user) => withRelation(viewer, user)),
  hasMore: found.length > 20 * pageNum,
})
const paged = { pageNum: int, pageSize: int }
post('/api/user/follow/followers/list', paged, ({ pageNum, user }) => listed(user, followers(user.uid), pageNum))
post('/api/user/follow/following/list', paged, ({ pageNum, user }) => listed(user, following(user.uid), pageNum))
post('/api/user/follow/friends', { ...paged, searchKey: text }, ({ pageNum, searchKey, user }) => {
  const friends = following(user.uid).filter(({ uid }) => follows(uid).has(user.uid))
  const key = searchKey.toLowerCase()
  return listed(
    user,
    friends.filter(({ nick, userNo }) => `${nick} ${userNo}`.toLowerCase().includes(key)),
    pageNum,
  )
})
post('/api/user/homepage/visit/record', paged, ({ pageNum, user }) => ({
  total: visits(user.uid).length,
  list: page(visits(user.uid), pageNum).map(({ by, at }) => ({
    userBaseInfo: userOf(by),
    visitTime: dayOf(at),
    detailVisitTime: at,
  })),
}))

post('/api/user/blacklist/list', paged, ({ pageNum, user }) => ({
  total: blocked(user.uid).size,
  list: page([...blocked(user.uid)], pageNum).map(([targetUid, at], i) => ({
    id: i + 1,
    uid: user.uid,
    targetUid,
    targetUserInfo: userOf(targetUid),
    createTime: new Date(at).toISOString(),
  })),
}))
get('/api/user/blacklist/get', { targetUid: int }, ({ targetUid, user }) => hasBlocked(user.uid, targetUid))
post('/api/user/blacklist/update', { targetUid: int, blackOrNot: bool }, ({ targetUid, blackOrNot, user }) => {
  if (blackOrNot) blocked(user.uid).set(userOf(targetUid).uid, now())
  else blocked(user.uid).delete(targetUid)
})

/** Returns the user's partner, or 0. The first eight users are four couples. */
const partner = (uid: number) => (uid <= 1008 ? (uid % 2 ? uid + 1 : uid - 1) : 0)
function home(uid: number) {
  const user = users.get(partner(uid))
  return (
    user && {
      relationId: Math.min(uid, user.uid),
      currentIntimacy: 5200,
      levelName: 'Soulmates',
      levelImageUrl: `${origin}/demo/gifts/heart.webp`,
      levelStyleImage: `${origin}/demo/gifts/ring.webp`,
      entranceUrl: 'vomo:///main/level',
      targetUserInfo: { userId: user.uid, userAvatar: user.avatar, userNickname: user.nick },
    }
  )
}
const ofPartner = { targetUserId: int }
get('/api/couple/sweet-home/highest-intimacy-info', ofPartner, ({ targetUserId }) => home(targetUserId))
get('/api/couple/sweet-home/relation-info', ofPartner, ({ targetUserId, user }) =>
  partner(user.uid) === targetUserId ? home(user.uid) : null,
)

/** Invitations to become a host or an agent. The status is 0 (open), 1 (accepted), 2 (rejected) or 3 (expired). */
export const invitation = table((id: number) => ({ id, inviteStatus: 0 }))
post('/api/agent/getDetailList', { ids: list(int) }, ({ ids }) => ids.map(invitation))
for (const path of ['/api/agent/operation', '/api/bd/agent/operation', '/api/bd/channel/operation'])
  post(path, { id: int, opType: int }, ({ id, opType }) => {
    if (invitation(id).inviteStatus) refuse('This invitation has been answered')
    invitation(id).inviteStatus = opType
    return true
  })
