import { get, HOUR, int, now, opt, or, post, refuse, text } from '../../peer'
import {
  ACTIVITY,
  hide,
  IN_WORDS,
  listed,
  ofId,
  type Post,
  paged,
  place,
  postFor,
  postOf,
  posts,
  shown,
  stored,
  visible,
  write,
} from './moments'

get('/invitation2/sendList', { ...paged, targetUid: int }, ({ targetUid, user }) =>
  listed(
    user,
    visible(user).filter(({ by }) => by.uid === targetUid),
  ),
)
get('/invitation2/getInvitation', ofId, ({ id, user }) => shown(user, postFor(user, id)))
post('/invitation2/comment', { context: text, invitationId: int }, ({ context, invitationId, user }) => {
  postOf(invitationId).comments.push({ by: user, comment: context, commentType: IN_WORDS, at: now() })
})
post('/invitation2/collect', { ...ofId, isCollect: int }, ({ id, isCollect, user }) => {
  postOf(id).collected[isCollect === 1 ? 'add' : 'delete'](user.uid)
})
get('/invitation2/isSignUp', { ...ofId, isSignUp: int }, ({ id, isSignUp, user }) => {
  postOf(id).guests[isSignUp === 1 ? 'add' : 'delete'](user.uid)
})
/** Hides the posts of an author. The `id` is the author's. */
post('/invitation2/uninterested', ofId, ({ id, user }) => hide(user, id))
post('/invitation2/delete', ofId, ({ id, user }) => {
  const moment = posts.get(id)
  if (moment && moment.by !== user) refuse('This is not your moment')
  posts.delete(id)
})
const older = { context: opt(text), material: text, type: int, ...place, address: text }
const activity = { label: int, topic: opt(text), description: opt(text), stime: text, etime: text }
post('/invitation2/send', { ...older, ...activity }, ({ user, material, ...given }) => {
  const { context, topic, description } = given
  const texts = { context: context ?? '', topic: topic ?? '', description: description ?? '' }
  write(user, { ...given, ...texts, material: stored(material) })
})
post('/invitation2/report', { ...ofId, targetUid: int, reason: text }, ({ id }) => {
  postOf(id)
})

get('/invitation2/getList', paged, ({ pageNum, pageSize, user }) => listed(user, visible(user), pageNum, pageSize))
get('/invitation2/getSignUp', paged, ({ user }) =>
  listed(
    user,
    visible(user).filter(({ guests }) => guests.has(user.uid)),
  ),
)
/** Time zone of the user in hours. Days begin at midnight there. */
const zone = { timeZone: or(int, 0) }
const dayOf = ({ at }: Post, timeZone: number) => new Date(at + timeZone * HOUR).toISOString().slice(0, 10)
get('/invitation2/getDayList', { dayStr: text, ...zone }, ({ dayStr, timeZone, user }) => [
  ...new Set(
    visible(user)
      .map((one) => dayOf(one, timeZone))
      .filter((day) => day.startsWith(dayStr)),
  ),
])
get('/invitation2/getInvitationByDay', { ...paged, day: text, ...zone }, ({ day, timeZone, user }) =>
  listed(
    user,
    visible(user).filter((one) => day.startsWith(dayOf(one, timeZone))),
  ),
)
get('/invitation2/official', paged, ({ user }) => {
  const list = visible(user).filter(({ label }) => label === ACTIVITY)
  return {
    total: list.length,
    list: list.map(({ id, material, topic, by }) => ({ id, material, topic, sendUser: by })),
  }
})
