import { readTime } from '#/utils/time'
import { get, HOUR, int, now, onReset, opt, origin, page, post, real, refuse, text, type User, users } from '../../peer'
import { urlOf } from '../people/accounts'
import { userOf, withRelation } from '../people/relations'
import { rooms } from '../room/rooms'

const [PICTURE, FILM, PAIR] = [1, 2, 3]
const PUBLIC = 1
export const ACTIVITY = 6

export interface Post {
  id: number
  by: User
  /** Addresses of pictures or of a video, separated by commas. */
  material: string
  type: number
  longitude: number
  latitude: number
  address: string
  /** Ids of the mentioned users, separated by commas. */
  targets: string
  context: string
  status: number
  at: number
  likes: Set<number>
  views: number
  comments: { by: User; comment: string; commentType: number; at: number }[]
  replies: Post[]
  collected: Set<number>
  /** Used only by the older pages: the kind of post, and the title, time and guests of an activity. */
  label: number
  topic: string
  description: string
  stime: string
  etime: string
  guests: Set<number>
}
export const posts = new Map<number, Post>()
/** Authors whose posts a user has hidden, as `VIEWER AUTHOR`. */
const hidden = new Set<string>()

export function write(by: User, given: Partial<Post>): Post {
  const empty = { material: '', type: PICTURE, longitude: 0, latitude: 0, address: '', targets: '', context: '' }
  const older = { label: 1, topic: '', description: '', stime: '', etime: '', guests: new Set<number>() }
  const counted = { likes: new Set<number>(), views: 0, comments: [], replies: [], collected: new Set<number>() }
  const id = Math.max(0, ...posts.keys()) + 1
  const made: Post = { id, by, status: PUBLIC, at: now(), ...empty, ...older, ...counted, ...given }
  posts.set(id, made)
  return made
}

const places: [address: string, longitude: number, latitude: number][] = [
  ['Riyadh', 46.68, 24.71],
  ['Dubai Marina', 55.14, 25.08],
  ['Kadıköy, İstanbul', 29.03, 40.99],
  ['القاهرة', 31.24, 30.04],
  ['Jakarta', 106.85, -6.21],
]
const said = ['A day by the sea', 'قهوة الصباح', 'Who sings tonight?', 'بين النجوم', 'New song is coming', 'Game on!']
const pictures = ['beach', 'coffee', 'stage', 'desert', 'vinyl', 'games', 'city', 'party', 'campfire', 'tea']
/** Returns a place near the centre of one of the towns. */
const spotOf = (i: number) => {
  const [address, longitude, latitude] = places[i % places.length]!
  const [way, turn] = [0.0007 * Math.sqrt(i), 2.4 * i]
  return { address, longitude: longitude + way * Math.cos(turn), latitude: latitude + way * Math.sin(turn) }
}
const pictureOf = (i: number) => `${origin}/demo/covers/${pictures[i % pictures.length]}.webp`

onReset(() => {
  posts.clear()
  hidden.clear()
  const everybody = [...users.values()]
  for (const [i, by] of everybody.entries()) {
    const at = now() - i * 7 * HOUR
    const made = write(by, {
      ...spotOf(i),
      material: pictureOf(i),
      context: said[i % said.length]!,
      label: 1 + (i % 5),
      at,
      views: 90 + i * 7,
    })
    for (let uid = 1002; uid < 1002 + (i % 8); uid++) made.likes.add(uid)
    const friend = userOf(1001 + ((i + 5) % users.size))
    made.comments.push({ by: friend, comment: 'Lovely!', commentType: 1, at: Math.min(at + HOUR, now()) })
    if (i % 6 === 5) {
      const [stime, etime] = [now() + 30 * HOUR, now() + 33 * HOUR].map((time) => new Date(time).toISOString())
      Object.assign(made, { label: ACTIVITY, topic: 'Meet-up', description: 'Music in the park', stime, etime })
      for (let uid = 1003; uid < 1003 + i; uid += 4) made.guests.add(uid)
    }
  }
  // The first four users also have older moments, including videos and pairs of pictures.
  for (const [i, by] of everybody.slice(0, 4).entries())
    for (let past = 1; past <= 24; past++) {
      const isFilm = past % 6 === 2
      const isPair = past % 6 === 4
      write(by, {
        ...spotOf(5 * (i + past)),
        type: isFilm ? FILM : isPair ? PAIR : PICTURE,
        material: isFilm
          ? `${origin}/demo/films/fireworks.mp4`
          : [pictureOf(i + past), ...(isPair ? [by.avatar] : [])].join(),
        at: now() - (past * past * 4 + i) * HOUR,
        label: 1 + (past % 5),
        views: past,
      })
    }
})

/** Ways to react to somebody's moment. */
export const Reaction = { comment: 1, reply: 2, naming: 3, like: 4 } as const
type Reaction = (typeof Reaction)[keyof typeof Reaction]
/** Functions that are called for each reaction. */
export const reactionListeners: ((by: User, reaction: Reaction, moment: Post, content?: string) => void)[] = []
const announceReaction: (typeof reactionListeners)[0] = (...news) => {
  for (const listener of reactionListeners) listener(...news)
}

export const postOf = (id: number) => posts.get(id) ?? refuse('This moment is gone')
const isFor = (viewer: User, { by, status, targets }: Post) =>
  by === viewer || status === PUBLIC || targets.split(',').includes(`${viewer.uid}`)
/** Returns a moment. Refuses if the viewer may not see it. */
export function postFor(viewer: User, id: number): Post {
  const one = postOf(id)
  return isFor(viewer, one) ? one : refuse('This moment is gone')
}
/** Returns all moments, newest first, without those that the viewer may not see or has hidden. */
export const visible = (viewer: User) =>
  [...posts.values()]
    .filter((one) => isFor(viewer, one) && !hidden.has(`${viewer.uid} ${one.by.uid}`))
    .sort((a, b) => b.at - a.at)

export const shown = (viewer: User, { by, at, collected, comments, replies, guests, ...made }: Post) => ({
  ...made,
  uid: by.uid,
  sendUser: withRelation(viewer, by),
  createTime: new Date(at).toISOString(),
  isCollect: collected.has(viewer.uid) || guests.has(viewer.uid),
  isReply: by === viewer || replies.some((reply) => reply.by === viewer),
  examine: 2,
  commentResps: comments.map((one) => ({
    userBaseInfoDTO: one.by,
    comment: one.comment,
    type: one.commentType,
    commentType: one.commentType,
    time: new Date(one.at).toISOString(),
  })),
  reply: replies.map((reply) => {
    const { uid, avatar, nick } = reply.by
    return { invitationId: reply.id, material: reply.material, pic: reply.material, uid, avatar, nick }
  }),
  isSignUp: guests.has(viewer.uid) ? 1 : 0,
  userBaseInfo: [...guests].map(userOf),
})
export const listed = (viewer: User, found: Post[], pageNum = 1, pageSize = 100) => ({
  list: page(found, pageNum, pageSize).map((one) => shown(viewer, one)),
  total: found.length,
})

export const paged = { pageNum: int, pageSize: int }
export const place = { longitude: real, latitude: real }
/** Returns the approximate distance in metres. */
const distance = (a: { longitude: number; latitude: number }, b: { longitude: number; latitude: number }) =>
  111_000 * Math.hypot(a.latitude - b.latitude, (a.longitude - b.longitude) * Math.cos((a.latitude * Math.PI) / 180))

get(
  '/invitation/getList',
  { ...paged, targetUid: int, status: int, startTime: opt(text), endTime: opt(text) },
  ({ pageNum, pageSize, targetUid, status, startTime, endTime, user }) => {
    const uid = targetUid || user.uid
    const found = visible(user).filter(
      (one) =>
        one.by.uid === uid &&
        (!status || (status === PUBLIC ? one.status === PUBLIC : one.targets !== '')) &&
        !(one.at < readTime(startTime ?? '')) &&
        !(one.at > readTime(endTime ?? '')),
    )
    return listed(user, found, pageNum, pageSize)
  },
)
get('/invitation/getMapList', { ...paged, ...place }, ({ pageNum, pageSize, user, ...here }) => {
  const near = visible(user).sort((a, b) => distance(here, a) - distance(here, b))
  return listed(user, near, pageNum, pageSize)
})
get('/invitation/getMeOfFriend', { ...place, range: real, mapType: int }, ({ range, mapType, user, ...here }) => {
  const isMine = mapType === 0
  const reach = 2.5 * range // includes the corners of a phone's screen
  return listed(
    user,
    visible(user).filter((one) => (one.by === user) === isMine && distance(here, one) <= reach),
  )
})

export const ofId = { id: int }
get('/invitation/getInvitation', ofId, ({ id, user }) => {
  const one = postFor(user, id)
  return { ...shown(user, one), isLike: one.likes.has(user.uid), likeNum: one.likes.size, browseNum: one.views }
})
post('/invitation/user/browse', ofId, ({ id }) => {
  postOf(id).views++
})

const media = { material: text, ...place, address: text, targets: text, status: int, type: int }
export const stored = (material: string) => (material ? material.split(',').map(urlOf).join() : '')
post('/invitation/send', media, ({ user, material, ...given }) => {
  announceReaction(user, Reaction.naming, write(user, { ...given, material: stored(material) }))
})
export const IN_WORDS = 1
post(
  '/invitation/comment',
  { ...media, content: text, invitationId: int, commentType: int },
  ({ invitationId, content, commentType, user, material, ...given }) => {
    const one = postFor(user, invitationId)
    if (commentType === IN_WORDS) one.comments.push({ by: user, comment: content, commentType, at: now() })
    else {
      const reply = write(user, { ...given, material: stored(material) })
      one.replies.push(reply)
      announceReaction(user, Reaction.naming, reply)
    }
    announceReaction(user, commentType === IN_WORDS ? Reaction.comment : Reaction.reply, one, content)
  },
)
post('/invitation/isLike', { isLike: int, invitationId: int }, ({ isLike, invitationId, user }) => {
  const one = postFor(user, invitationId)
  if (isLike && !one.likes.has(user.uid)) announceReaction(user, Reaction.like, one)
  one.likes[isLike ? 'add' : 'delete'](user.uid)
})

export const others = (user: User) => [...users.values()].filter((other) => other !== user && other.nick)
get('/api/user/match/avatar', place, ({ user }) => others(user).map(({ avatar }) => avatar))
const MATCH = { room: 1, user: 2, post: 3 }
let matches = 0
/** Returns a room, a user and a post in turn. */
get('/map/match', place, ({ user }) => {
  const matchType = 1 + (matches++ % 3)
  const someone = others(user)[matches % others(user).length]!
  const here = rooms.get(`${someone.roomId}`)
  const { roomId, roomNo, title, avatar, country, roomUid, roomTypeValue } = here!.info
  const card = {
    roomId,
    roomNo,
    title,
    cover: avatar,
    country,
    uid: roomUid,
    type: roomTypeValue,
    score: 0,
    isPk: false,
  }
  return {
    matchType,
    homeRoomDTO: matchType === MATCH.room ? { ...card, online: here!.members.size } : null,
    userBaseInfo: matchType === MATCH.user ? { ...someone, constellation: 'Leo' } : null,
    invitation: matchType === MATCH.post ? shown(user, visible(user).find(({ by }) => by !== user)!) : null,
  }
})
post('/api/user/modify/coordinate', place, () => null)

export const hide = (user: User, uid: number) => void hidden.add(`${user.uid} ${uid}`)
post('/api/user/addBlock', { targetUid: int }, ({ targetUid, user }) => hide(user, targetUid))
