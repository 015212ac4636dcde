import {
  bool,
  DAY,
  get,
  int,
  now,
  onReset,
  opt,
  origin,
  page,
  picture,
  post,
  refuse,
  table,
  text,
  type User,
  users,
} from '../../peer'
import { changeBalance } from '../money/wallet'
import { setBackground } from '../room/rooms'
import { urlOf } from './accounts'
import { userOf } from './relations'

const TOP = 6
const experience = 1000
const grades = [
  { id: 1, day: 30, price: 1200 },
  { id: 2, day: 90, price: 3300 },
  { id: 3, day: 365, price: 12_000 },
]
const privileges = [
  ['🎖', 'VIP badge'],
  ['🌈', 'Colored nickname'],
  ['💬', 'VIP bubble'],
  ['🚪', 'Invisible entry'],
  ['🌙', 'Invisible visits'],
  ['🖼', 'Own room background'],
  ['🕊', 'Lifting the ban'],
  ['🎁', 'VIP gifts'],
] as const

interface Line {
  type: number
  value: number
  time: number
  source: string
}
const membership = table((uid: number) => ({
  level: 0,
  experience: 0,
  endTime: 0,
  bill: [] as Line[],
  cards: 3,
  background: { backgroundUrl: '', status: false },
  settings: ['Invisible visitor', 'Invisible entry', 'Do not disturb'].map((enName, i) => ({
    id: 10 * uid + i,
    limitLevel: 3 + i,
    enName,
    arName: ['زيارة خفية', 'دخول خفي', 'عدم الإزعاج'][i]!,
    open: false,
  })),
}))
function extend(user: User, days: number, source: string): void {
  const vip = membership(user.uid)
  vip.endTime = Math.max(vip.endTime, now()) + days * DAY
  vip.experience += 10 * days
  vip.level = Math.min(TOP, 1 + Math.floor(vip.experience / experience))
  vip.bill.unshift({ type: 1, value: days, time: now(), source })
  Object.assign(user.userLevel as object, {
    vipLevel: vip.level,
    vipIcon: picture('👑'),
    vipColor: '#FFE7A4,#F0B94A',
    vipNextLevel: vip.level === TOP ? -1 : vip.level + 1,
  })
}

get('/api/vip', {}, ({ user }) => {
  const { level, experience: collected, endTime } = membership(user.uid)
  return {
    userInfo: user,
    userVipInfo: {
      vipIcon: picture('👑'),
      level,
      experience: collected % experience,
      maxExperience: level === TOP ? -1 : experience,
      endTime,
      timeProtection: false,
      status: !endTime ? 0 : endTime > now() ? 1 : 2,
    },
    grades,
    vipInfos: Array.from({ length: TOP }, (_, i) => ({
      level: i + 1,
      iconUrl: `${origin}/demo/ranks/vip${i + 1}.webp`,
      showIconUrl: `${origin}/demo/ranks/vip${i + 1}.mp4`,
      enName: `VIP ${i + 1}`,
      arName: `VIP ${i + 1}`,
      animationUrl: `${origin}/demo/ranks/vip${i + 1}_welcome.svga`,
      number: Math.min(i + 3, privileges.length),
      total: privileges.length,
      privilegeInfoVOS: privileges.map(([icon, name], id) => ({
        id,
        name,
        iconUrl: picture(icon),
        describe: name,
        status: id < i + 3 ? 0 : 1,
        detail: {
          id,
          title: name,
          iconUrl: picture(icon),
          describe: `${name}, for as long as you are a VIP`,
          image: picture(icon),
        },
      })),
    })),
  }
})
post('/api/vip/buy', { gradeId: int, targetUid: opt(int) }, ({ gradeId, targetUid, user }) => {
  const { price, day } = grades.find(({ id }) => id === gradeId) ?? refuse('This offer has ended')
  const member = userOf(targetUid ?? user.uid)
  changeBalance(user.uid, -price, 'VIP')
  extend(member, day, member === user ? 'Purchase' : `Present from ${user.nick}`)
})
get('/api/vip/history', { pageNum: int, pagePage: int }, ({ pageNum, pagePage, user }) => {
  const { bill } = membership(user.uid)
  return { total: bill.length, list: page(bill, pageNum, pagePage) }
})

get('/api/vip/setting', { uid: int }, ({ uid }) => {
  const [invisibleVisitor, invisibleEnter, noDisturb] = membership(uid).settings
  return { invisibleVisitor, invisibleEnter, noDisturb }
})
post('/api/vip/setting', { id: int, open: bool }, ({ id, open, user }) => {
  const setting = membership(user.uid).settings.find((setting) => setting.id === id)
  if (!setting) return refuse('There is no such setting')
  setting.open = open
})

get('/api/vip/giveExperienceCard', {}, ({ user }) => membership(user.uid).cards)
post('/api/vip/giveExperienceCard', { targetUid: int }, ({ targetUid, user }) => {
  if (!membership(user.uid).cards) refuse('Insufficient quantity')
  extend(userOf(targetUid), 3, `Card from ${user.nick}`)
  membership(user.uid).cards--
})

/** Zoe is banned. Una has the highest VIP level and a special user number, and is an official host. */
onReset(() => {
  users.get(1023)!.blocked = true
  const title = { idCardNameEn: 'Official host', idCardNameAr: 'مضيف رسمي', idCardNameColor: '#FFB31D' }
  Object.assign(users.get(1020)!, {
    hasPrettyNo: true,
    userIdentityAuthenticationList: [{ ...title, idCardBackgroundColor: '#33270f' }],
  })
  extend(users.get(1020)!, 500, 'Purchase')
})
const RANSOM = 2000
get('/api/vip/block', { userNo: int }, ({ userNo }) => {
  const user = [...users.values()].find((user) => user.userNo === userNo || user.uid === userNo)
  return { status: user?.blocked ? 1 : 0, coins: RANSOM, userInfo: user }
})
get('/api/vip/unblock', { targetUid: int }, ({ targetUid, user }) => {
  const banned = userOf(targetUid)
  if (!banned.blocked) refuse('This user is not banned')
  changeBalance(user.uid, -RANSOM, 'Lifting the ban')
  banned.blocked = false
})

get('/api/vip/background', { uid: int }, ({ uid }) => ({
  vipLevel: membership(uid).level,
  ...membership(uid).background,
}))
post('/api/vip/background', { uid: int, backgroundUrl: text }, ({ uid, backgroundUrl, user }) => {
  setBackground(userOf(uid), urlOf(backgroundUrl), user)
  membership(uid).background = { backgroundUrl: urlOf(backgroundUrl), status: true }
})
post('/api/vip/background/use', { uid: int, use: bool }, ({ uid, use, user }) => {
  const { background } = membership(uid)
  if (use !== background.status) setBackground(userOf(uid), use ? background.backgroundUrl : '', user)
  background.status = use
})
