import { push } from '../../link'
import {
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
  type User,
  users,
} from '../../peer'
import { changeBalance } from '../money/wallet'
import { userOf } from './relations'

const names = ['Baron', 'Viscount', 'Marquis', 'Duke', 'King', 'Emperor']
const privileges = [
  ['🛡', 'Noble badge'],
  ['🏇', 'Entry effect'],
  ['💬', 'Noble bubble'],
  ['😀', 'Noble faces'],
  ['🎁', 'Noble gifts'],
  ['🏅', 'More badges'],
  ['📣', 'Online broadcast'],
  ['👑', 'Celebrity title'],
] as const
const file = (grade: number, ending: string) => `${origin}/demo/ranks/${names[grade - 1]!.toLowerCase()}${ending}`
const banner = (name: string) => `${origin}/demo/banners/${name}.pag`
const icon = (grade: number) => file(grade, '.webp')
const products = (grade: number) =>
  [7, 30].map((day, i) => {
    const price = 500 * 2 ** grade * (i ? 4 : 1)
    return { id: 10 * grade + i, day, price, discountPrice: i ? price * 0.9 : price }
  })

interface Grant {
  id: number
  source: number
  getTime: number
  effectiveDays: number
  iconUrl: string
}
const nobility = table((_uid: number) => ({
  until: new Map<number, number>(),
  history: [] as Grant[],
  rewarded: 0,
}))
function ennoble(user: User, grade: number, effectiveDays: number, source: number): void {
  const { until, history } = nobility(user.uid)
  until.set(grade, Math.max(until.get(grade) ?? 0, now()) + effectiveDays * DAY)
  history.unshift({ id: history.length + 1, source, getTime: now(), effectiveDays, iconUrl: icon(grade) })
  const highest = Math.max(...until.keys())
  const hasRisen = highest > gradeOf(user)
  Object.assign(user.userLevel as object, { aristocracyLevel: highest, aristocracyIcon: icon(highest) })
  if (hasRisen)
    push('room', 'RoomAristocracyUpgradeEvent', {
      userInfo: user,
      aristocracyIcon: icon(highest),
      enMsg: `Has become ${names[highest - 1]}`,
      arMsg: 'ارتقى في سلم النبلاء',
      upLevelAnimationUrlBg: banner('gift'),
      upLevelAnimationUrlForward: banner('front'),
    })
}

/** Returns the rank of a noble, from 1 to 6. Other users have 0. */
export const gradeOf = ({ userLevel }: User) => (userLevel as { aristocracyLevel?: number }).aristocracyLevel ?? 0

/** Tells everybody that a noble has come online. Does nothing for other users. */
export function announceNoble(user: User): void {
  const level = gradeOf(user)
  if (level)
    push('global', 'GlobalAristocracyOnlineEvent', {
      userInfo: user,
      aristocracyIcon: icon(level),
      onlineAnimationUrlBg: banner('gift'),
      onlineAnimationUrlForward: banner('front'),
      enMsg: `${names[level - 1]} is online`,
      arMsg: 'أحد النبلاء متصل الآن',
    })
}

/** Una is an emperor from the start. */
onReset(() => ennoble(users.get(1020)!, 6, 30, 2))

get('/api/aristocracy', {}, ({ user }) =>
  names.map((name, i) => {
    const id = i + 1
    const end = nobility(user.uid).until.get(id) ?? 0
    return {
      id,
      name,
      iconUrl: icon(id),
      mp4Url: file(id, '.svga'),
      animationUrl: file(id, '_welcome.svga'),
      status: 0,
      userInfo: end > now() ? { remainTime: Math.floor(end / 1000) } : null,
      grades: products(id),
      privileges: privileges.map(([letter, name], index) => ({
        id: index,
        name,
        iconUrl: picture(letter),
        describe: name,
        status: index < id + 2 ? 0 : 1,
        detail: {
          id: index,
          title: name,
          iconUrl: picture(letter),
          describe: `${name} for nobles`,
          image: picture(letter),
        },
      })),
    }
  }),
)
post(
  '/api/aristocracy/buy',
  { aristocracyId: int, gradeId: int, targetUid: opt(int) },
  ({ aristocracyId, gradeId, targetUid, user }) => {
    const { discountPrice, day } = products(aristocracyId).find(({ id }) => id === gradeId) ?? refuse('Coming soon')
    const noble = userOf(targetUid ?? user.uid)
    changeBalance(user.uid, -discountPrice, names[aristocracyId - 1]!)
    ennoble(noble, aristocracyId, day, noble === user ? 0 : 1)
  },
)
get('/api/aristocracy/history', { pageNum: int, pageSize: int }, ({ pageNum, pageSize, user }) => {
  const { history } = nobility(user.uid)
  return { total: history.length, list: page(history, pageNum, pageSize) }
})

const LIMIT = 3
const BARON = 1
get('/api/aristocracy/giveInfo', {}, ({ user }) => ({
  infos: [
    {
      aristocracyId: BARON,
      icon: icon(BARON),
      enName: 'Baron',
      arName: 'بارون',
      day: 7,
      limitCount: LIMIT,
      sendCount: nobility(user.uid).rewarded,
    },
  ],
}))
post('/api/aristocracy/give', { aristocracyId: int, targetUid: int }, ({ aristocracyId, targetUid, user }) => {
  if (aristocracyId !== BARON) refuse('You can’t give this')
  if (nobility(user.uid).rewarded === LIMIT) refuse('You have given all')
  ennoble(userOf(targetUid), aristocracyId, 7, 4)
  nobility(user.uid).rewarded++
})

/** The holder of each title. Only one user can have it. */
const holder = table((_id: number): { user?: User } => ({}))
const titles = [
  ['🎤', 'Golden voice', 'الصوت الذهبي'],
  ['🌙', 'Night star', 'نجم الليل'],
  ['🤝', 'Best friend', 'أفضل صديق'],
] as const
get('/api/aristocracy/plaque', {}, () =>
  titles.map(([letter, englishName, arabicName], i) => ({
    id: i + 1,
    englishName,
    arabicName,
    englishImageUrl: picture(letter),
    arabicImageUrl: picture(letter),
    sortOrder: i,
    userSimple: holder(i + 1).user,
  })),
)
post('/api/aristocracy/get', { id: int }, ({ id, user }) => {
  if (holder(id).user) refuse('This title has been claimed', 13220)
  holder(id).user = user
})
