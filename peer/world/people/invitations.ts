import { DAY, get, int, now, opt, origin, page, refuse, table, text, type User, users } from '../../peer'
import { signUpListeners } from './accounts'

const codeOf = ({ uid }: User) => `V${uid}`
const ownerOf = (code: string) => [...users.values()].find((user) => codeOf(user) === code.toUpperCase())

/** The user who invited somebody, or 0. Ana (1001) invited the last twelve of the prepared users. */
const inviter = table((uid: number): { uid: number } => ({ uid: uid > 1012 && uid <= 1024 ? 1001 : 0 }))
signUpListeners.push((user, inviteCode) => {
  const owner = ownerOf(inviteCode)
  if (owner && owner !== user) inviter(user.uid).uid = owner.uid
})
const bindingEnd = table(() => now() + 3 * DAY)
const invitedBy = ({ uid }: User) => [...users.values()].filter((user) => inviter(user.uid).uid === uid)
const diamonds = (uid: number) => (uid % 9) * 340

get('/api/invite/info', {}, ({ user }) => ({
  inviteCount: invitedBy(user).length,
  inviteCode: codeOf(user),
  linkUrl: `${origin}/h5-statics/share.html?code=${codeOf(user)}`,
  previouslyOwned: false,
  secondInvitationEndTime: inviter(user.uid).uid ? 0 : bindingEnd(user.uid),
}))
get('/api/invite/codeCheck', { inviteCode: text }, ({ inviteCode }) => ownerOf(inviteCode) !== undefined)
get('/api/invite/rebind', { inviteCode: text }, ({ inviteCode, user }) => {
  const owner = ownerOf(inviteCode)
  if (!owner || owner === user) return false
  if (inviter(user.uid).uid) refuse('You have been invited already')
  inviter(user.uid).uid = owner.uid
  return true
})
get('/api/agent/myInviteList', { page: int }, ({ page: pageNum, user }) =>
  page(invitedBy(user), pageNum).map(({ uid, nick, avatar, gender }) => ({
    uid,
    nick,
    avatar,
    gender,
    diamond: diamonds(uid),
    time: uid % 3 ? now() - uid * 1e5 : 0,
  })),
)
for (const path of ['/api/invite/record', '/api/invite/income'])
  get(path, { pageNum: int, pageSize: int, searchKey: opt(text) }, ({ pageNum, pageSize, searchKey, user }) => {
    const key = (searchKey ?? '').toLowerCase()
    const found = invitedBy(user).filter(({ nick, userNo }) => `${nick} ${userNo}`.toLowerCase().includes(key))
    return {
      total: found.length,
      list: page(found, pageNum, pageSize).map(({ uid, userNo, nick, avatar }) => ({
        invitedUid: uid,
        invitedUserNo: userNo,
        invitedNick: nick,
        avatar,
        createTime: new Date(now() - uid * 1e6).toISOString(),
        inviteUid: user.uid,
        inviteUserNo: user.userNo,
        inviteNick: user.nick,
        diamond: diamonds(uid),
        status: 1,
        activeDays: uid % 5,
        usdCount: diamonds(uid) / 2,
      })),
    }
  })
